import type { Attributes } from '@/native/contracts/analyticsServices';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';
import { NEW_RELIC_TOKENS } from '@/platform/settings/buildSettings';
import { isIOS } from '@/platform/system/platform';

const agent = nativeModule('NewRelicAgent');

const APP_VERSION = '0.0.1';

const agentSettings = {
  analyticsEventEnabled: true,
  crashReportingEnabled: true,
  interactionTracingEnabled: true,
  networkRequestEnabled: true,
  networkErrorRequestEnabled: true,
  // Answers carry the user's tokens, which must not leave for a monitoring service.
  httpResponseBodyCaptureEnabled: false,
  loggingEnabled: true,
  logLevel: 'INFO',
  webViewInstrumentation: true,
  nativeCrashReportingEnabled: false,
};

/** Request headers whose values are recorded with each tracked call. */
const trackedHeaders = [
  'x-nr-page-uri',
  'x-nr-action-type',
  'x-nr-entry-url',
  'x-nr-entry-type',
  'x-request-id',
  'x-decx-offset',
  'x-decx-type',
];

export function initializeNewRelic(): void {
  unawaited(async () => {
    await agent.start(isIOS ? NEW_RELIC_TOKENS.ios : NEW_RELIC_TOKENS.android, agentSettings);
    await agent.setAppVersion(APP_VERSION);
    await agent.trackHeaders(trackedHeaders);
  });
}

/** Ends monitoring until the app is started again. */
export function shutDownNR(): Promise<void> {
  return agent.shutDown();
}

export function recordNRBreadCrumb(name: string, attributes?: Attributes): void {
  unawaited(() => agent.recordBreadcrumb(name, attributes));
}

/** Adds an attribute to everything reported from now on. */
export function setAttribute(name: string, value: unknown): void {
  unawaited(() => agent.setAttribute(name, value));
}

export function setNRUserId(userId: string): void {
  unawaited(() => agent.setUserId(userId));
}

export function recordCustomEvents(type: string, name: string, attributes: Attributes): void {
  unawaited(() => agent.recordCustomEvent(type, name, attributes));
}
