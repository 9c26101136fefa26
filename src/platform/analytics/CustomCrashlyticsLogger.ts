import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';

const crashReporter = nativeModule('FirebaseCrashlytics');

let breadcrumbs = '';

/** What crash reports tell beside the crash, and errors reported without one. */
export const CustomCrashlyticsLogger = {
  insertBreadcrumbs(pageName: string): void {
    breadcrumbs += `${breadcrumbs && ', '} ${pageName}`;
    CustomCrashlyticsLogger.setCustomAttributes({ breadcrumbs });
  },
  /** They stay set for every later report. */
  setCustomAttributes(attributes: Record<string, string>): void {
    unawaited(() => crashReporter.setAttributes(attributes));
  },
  setInitialData(userId: string): void {
    unawaited(() => crashReporter.setUserId(userId));
    CustomCrashlyticsLogger.setCustomAttributes({ isDevMode: 'false' });
  },
  /** `stack` is a label of the place that reports, in most cases. */
  logError(
    name: string,
    stack: string,
    message: string,
    attributes?: Record<string, string>,
  ): void {
    if (attributes) {
      CustomCrashlyticsLogger.setCustomAttributes(attributes);
    }
    unawaited(() => crashReporter.recordError({ name, message, stack }));
  },
};
