import type { Attributes, PushAppState } from '@/native/contracts/analyticsServices';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';
import { errorText } from '@/platform/json/errorText';

const insight = nativeModule('VurorovInsight');

/** Every call to Vurorov Insight, the product analytics. */
export const nativeAnalyticsManager = {
  async init({ token, env }: { token: string; env: string }, options: Attributes): Promise<void> {
    await insight.start(token, options);
    unawaited(() => insight.setGlobalProperty('ENV', env));
  },
  setUserId: (userId: string) => insight.setUserId(userId),
  setUserProperties: (properties: Attributes) => insight.setUserProperties(properties),
  resetVurorovStorage: () => insight.clear(),
  trackEvent(name: string, attributes: Attributes = {}): void {
    unawaited(() => insight.capture(name, attributes));
  },
  /** Attributes what follows to a push message, by the state that the app received it in. */
  trackPn(message: unknown, appState: PushAppState): void {
    unawaited(() => insight.recordPush(message, appState));
  },
  getAllGlobalProperties: () => insight.getGlobalProperties(),
  async setInitialProperties(userId: string, properties: Attributes): Promise<void> {
    try {
      await insight.setUserId(userId);
      await insight.setUserProperties(properties);
    } catch (error) {
      console.log('[Insight] Failed to init Vurorov properties: ', errorText(error));
    }
  },
  setGlobalProperty: (key: string, value: unknown) => insight.setGlobalProperty(key, value),
  clear: (isLogout: boolean) => insight.clear(isLogout),
};
