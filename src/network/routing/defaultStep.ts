import { push } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import { getAapiBaseUrl } from '@/network/client/apiAddress';
import type { Action, ShareContext } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import { updateErrorInCurrentSession } from '@/npci/CLContextSlice';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
import { ownEntry } from '@/platform/json';
import type { InjectedDataKey } from '@/platform/remoteConfig/defaults/appSettings';
import { fetchWhitelistedUrlsConfig } from '@/platform/remoteConfig/fetchWhitelistedUrlsConfig';
import { callService, startService } from '@/platform/services/callService';
import { currentState, dispatch } from '@/platform/storeRef';
import { statusBarHeight } from '@/platform/system/statusBarHeight';
import { getQrType } from '@/platform/text/paymentTexts';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { authenticateUser, setMockedUser } from '@/session/AuthSlice';
import { getSession } from '@/session/session';
import { storeMockedUserState } from '@/session/sessionStorage';
import { HELD_BACK, reportFunctionalEvent, type Answer, type StepOutcome } from './Answer';
import { navigationStep } from './navigateToScreen';

/** Most answers: the app carries out the action that comes with them. */
export async function defaultStep(
  { action, tracking }: ActionResponseContext<'DEFAULT_ACTION_RESPONSE'>,
  answer: Answer,
): Promise<StepOutcome> {
  dispatch(dismissLottieLoader());
  recordBankOutcome(action);
  if (answer.call.ignoreMiddlewareRouting) {
    return;
  }
  const mockedUser = action?.params?.mockedUser;
  if (mockedUser !== undefined && mockedUser !== null) {
    await storeMockedUserState(mockedUser);
    dispatch(setMockedUser(mockedUser));
    dispatch(authenticateUser());
  }
  reportFunctionalEvent(tracking);
  if (!action) {
    return;
  }
  const partnerCardStep = ownEntry(partnerCardSteps, action.type);
  if (partnerCardStep) {
    return partnerCardStep(action, answer);
  }
  if (!isForScanner(answer)) {
    return ownEntry(actionSteps, action.type)?.(action, answer);
  }
}

/** The scanner acts on the answer to its payment itself, mandates excepted. */
function isForScanner({ request: { type, qrScannedData = '' } }: Answer): boolean {
  return type === 'KVUPI__QR_SCAN_AND_PAY' && getQrType(qrScannedData) !== 'MANDATE';
}

type ActionStep = (action: Action, answer: Answer) => StepOutcome;

const partnerCardSteps: Readonly<Record<string, ActionStep>> = {
  KVCBC__UPSWING_TO_INVOKE_SDK: () => startService('openPartnerCards'),
  CLIENT_UPSWING_INVOKE_DEEPLINKS: (action) => startService('openPartnerCardLink', action),
};

const actionSteps: Readonly<Record<string, ActionStep>> = {
  CLIENT_SHARE: shareStep,
  NAVIGATION: navigationStep,
  CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS: webViewStep,
};

/** Opens the share sheet; an answer that gives nothing to share goes nowhere. */
function shareStep({ params }: Action): StepOutcome {
  const context = params?.dataAction?.shareContext;
  if (!context) {
    return HELD_BACK;
  }
  // Fetching the picture holds nothing else up.
  void share(context);
}

async function share(context: ShareContext): Promise<void> {
  const url = context.image?.source;
  try {
    const picture =
      context.base64ImageString || (url && (await callService('imageUrlToBase64', url)));
    startService('openShareDialog', {
      title: 'Share',
      message: context.text?.text,
      url: picture ? `data:image/png;base64,${picture}` : undefined,
      shareSingle: context.shareSingle,
      social: context.shareSocialType,
      mobileNumber: context.shareMobileNumber,
    });
  } catch {
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
        eventName: 'clientshare_failed',
        params: { cv: url },
      },
      ['ALL'],
    );
  }
}

/** Opens a web page inside the app, with the start data that the settings grant its address. */
function webViewStep({ url = '', params }: Action): void {
  const requestContext = params?.requestContext;
  const startData = {
    ...getInjectedData(ownEntry(fetchWhitelistedUrlsConfig(), url)),
    ...requestContext,
  };
  push(Routes.Home, {
    screenType: ScreenType.WebView,
    url: withoutNativeRedirect(url),
    screenParams: {
      injectedJavascriptData: JSON.stringify(startData),
      layoutParams: { marginTop: statusBarHeight },
      preventScreenCapture: requestContext?.preventScreenCapture,
    },
    hideNativeNavbar: true,
  });
}

const injectedData: Readonly<Record<InjectedDataKey, () => Record<string, unknown>>> = {
  AT: () => ({ at: getSession()?.at ?? '' }),
  RT: () => ({ rt: getSession()?.rt ?? '' }),
  SIMS_INFO: () => {
    const sims = currentState()?.Device.simCardData?.SIMSlotInfo;
    return sims ? { 'x-sims-info': sims.length > 0 && sims } : {};
  },
  USER_AGENT: () => ({ 'x-user-agent': currentState()?.Device.riloUA }),
  AAPI_BASE_URL: () => ({ base_url: getAapiBaseUrl() }),
};

/** What the app tells a web page that it opens, by the keys that the page may have. */
export function getInjectedData(keys: readonly string[] = []): Record<string, unknown> {
  return Object.assign({}, ...keys.map((key) => ownEntry(injectedData, key)?.()));
}

/** Query parameters that steer how the app opens a page's address. */
export const paramEnums = {
  /** Keeps a link of the app's own website in the web view. */
  SKIP_NATIVE_REDIRECT: 'skip_native_redirect',
} as const;

/** The address with the mark that keeps a page of the app's own website in the web view. */
function withoutNativeRedirect(url: string): string {
  const [address = '', ...fragment] = url.split('#');
  const separator = address.includes('?') ? '&' : '?';
  const marked = `${address}${separator}${paramEnums.SKIP_NATIVE_REDIRECT}=true`;
  return [marked, ...fragment].join('#');
}

/** Remembers how the paying account fared: the next payment chooses its account by it. */
export function recordBankOutcome(action: Action | undefined): void {
  const paying = currentState()?.CLStore.txnContextInfo;
  if (!paying) {
    return;
  }
  const { bankUniqueId } = paying;
  switch (action?.params?.transactionstatus) {
    case 'SUCCESS':
      startService('updateLastUsedBankDetails', paying);
      break;
    case 'ERROR':
    case 'FAILED':
      dispatch(updateErrorInCurrentSession({ [bankUniqueId]: bankUniqueId }));
      break;
  }
}
