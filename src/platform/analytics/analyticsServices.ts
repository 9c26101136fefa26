import type { Attributes, PushAppState } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { errorText, ownEntry } from '@/platform/json';
import { NEW_RELIC_TOKENS } from '@/platform/settings/buildSettings';
import { isIOS } from '@/platform/system/platform';

const insight = nativeModule('VurorovInsight');

/** All calls to Vurorov Insight, the product analytics service. */
export const nativeAnalyticsManager = {
  async init({ token, env }: { token: string; env: string }, options: Attributes): Promise<void> {
    await insight.start(token, options);
    unawaited(() => insight.setGlobalProperty('ENV', env));
  },
  setUserId: (userId: string) => insight.setUserId(userId),
  setUserProperties: (properties: Attributes) => insight.setUserProperties(properties),
  resetVurorovStorage: () => insight.clear(false),
  trackEvent(name: string, attributes: Attributes = {}): void {
    unawaited(() => insight.capture(name, attributes));
  },
  /** Reports that a pushed message was opened, or received while the app was in front. */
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

/** New Relic monitors the app: its network calls, its crashes, and how long things take. */
const agent = nativeModule('NewRelicAgent');

const APP_VERSION = '0.0.1';

const agentSettings = {
  analyticsEventEnabled: true,
  crashReportingEnabled: true,
  interactionTracingEnabled: true,
  networkRequestEnabled: true,
  networkErrorRequestEnabled: true,
  // Responses contain the user's tokens, which a monitoring service must not get.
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

const crashReporter = nativeModule('FirebaseCrashlytics');

let breadcrumbs = '';

/** Adds data to crash reports, and reports errors that the app has survived. */
export const CustomCrashlyticsLogger = {
  insertBreadcrumbs(pageName: string): void {
    breadcrumbs += `${breadcrumbs && ', '} ${pageName}`;
    CustomCrashlyticsLogger.setCustomAttributes({ breadcrumbs });
  },
  /** The attributes are part of every later report. */
  setCustomAttributes(attributes: Record<string, string>): void {
    unawaited(() => crashReporter.setAttributes(attributes));
  },
  setInitialData(userId: string): void {
    unawaited(() => crashReporter.setUserId(userId));
    CustomCrashlyticsLogger.setCustomAttributes({ isDevMode: 'false' });
  },
  /** `stack` is usually no stack trace, but a label for the code that reports the error. */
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

/** Click keys that count as conversions, with the names that campaigns use for them. */
export const BRANCH_EVENTS: Readonly<Record<string, string>> = {
  LoginOtpVerificationSuccess: 'User_OTP_success',
  User_Pin_success: 'User_Pin_success',
  DeviceBindingSuccess: 'UPI_device_binding_success',
  AccountLinkSuccess: 'UPI_bank_account_success',
  SetPinViaUidaiSuccess: 'UPI_aadhar_sucsss',
  SetPinViaCardSuccess: 'UPI_debit_pin_sucesss',
  TRANSACTION_STATUS_SUCCESS: 'UPI_payment',
  FIRST_TRANSACTION_STATUS_SUCCESS: 'FIRST_TRANSACTION_STATUS_SUCCESS',
  FIRST_TRANSACTION_STATUS_FAILURE: 'FIRST_TRANSACTION_STATUS_FAILURE',
  FIRST_TRANSACTION_STATUS_PENDING: 'FIRST_TRANSACTION_STATUS_PENDING',
};

interface ConversionEvent {
  /** A click key from a tracking record of the server. */
  eventName?: string;
  eventParams?: Attributes;
}

/** Reports conversions to the service that knows by which link the app was installed. */
export const Branch = {
  triggerCustomEvent({ eventName = '', eventParams = {} }: ConversionEvent): void {
    const name = ownEntry(BRANCH_EVENTS, eventName);
    if (name) {
      const alias = `KAVORA - ${eventName}`;
      unawaited(() =>
        nativeModule('BranchSdk').logEvent({
          name,
          contentItems: [],
          alias,
          customData: eventParams,
        }),
      );
    }
  },
};
