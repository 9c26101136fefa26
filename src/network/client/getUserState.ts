import { push } from '@/navigation/navigationService';
import { isSigningIn, redirectToLoginPage } from '@/navigation/redirectToLoginPage';
import { Routes } from '@/navigation/Routes';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type {
  AppEntryRequestContext,
  UserStateRequest,
  UserStateResponse,
} from '@/network/wire/session';
import { unawaited } from '@/platform/async';
import { newId } from '@/platform/chance';
import type { NetworkTimeoutConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import { fetchNetworkTimeoutConfig } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/storeRef';
import { hideEntryLoader } from '@/platform/ui/hideEntryLoader';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { fetchStateORStoreSession, isEntryOutdated } from '@/session/session';
import { USER_STATE_PATH } from './apiPaths';
import { hasCallerLeft } from './caller';
import type { CallFailure } from './dynamicBaseQuery';
import type { Endpoint } from './endpoint';

type UserStateAnswer = Pick<ResponseEnvelope<UserStateResponse>, 'SESSION' | 'RESPONSE'>;

/** Asks the backend who the user is and which page the app should open. */
export const getUserState: Endpoint<UserStateRequest, UserStateAnswer> = {
  request: (body) => ({
    url: USER_STATE_PATH,
    method: 'POST',
    body,
    headers: { 'x-request-id': newId(), ...entryHeaders(body.appEntryRequestContext) },
    timeout: userStateTimeout(fetchNetworkTimeoutConfig()),
  }),
  answerOf: (body) => {
    const { SESSION, RESPONSE } = (body ?? {}) as ResponseEnvelope<UserStateResponse>;
    return { SESSION, RESPONSE };
  },
  onSuccess: (args) => {
    if (!runsInBackground(args)) {
      hideEntryLoader();
    }
  },
  onFailure: (args, failure, meta) => {
    if (runsInBackground(args)) {
      return;
    }
    hideEntryLoader();
    if (!hasCallerLeft(meta.caller)) {
      unawaited(() => showFailure(args, failure));
    }
  },
  report: {
    subType: 'USER_STATE',
    when: 'ended',
    params: ({ appEntryRequestContext: entry }) => ({
      appEntryType: entry?.appEntryRequestType ?? 'NORMAL_LAUNCH',
      appEntryURL:
        entry?.appEntryRequestType === 'INTENT_PAY' ? '' : (entry?.entryRequestURL ?? ''),
    }),
  },
};

/**
 * Whether the user isn't waiting for this call and can't do anything about its failure. This is so
 * for a referral, which is looked up beside the launch, and for a link after which another one was
 * opened.
 */
const runsInBackground = ({ appEntryRequestContext: entry }: UserStateRequest): boolean =>
  entry?.appEntryRequestType === 'BRANCH_DEEPLINK_NO_LPA' || isEntryOutdated(entry);

export function userStateTimeout(config: NetworkTimeoutConfig): number | undefined {
  return config.enableTimeouts ? config.API_TIMEOUT_BASE_CONFIGS.USER_STATE_TIMEOUT : undefined;
}

function entryHeaders(
  entry: AppEntryRequestContext | undefined,
): Record<string, string | undefined> {
  const type = entry?.appEntryRequestType;
  const isLink = type === 'DEEPLINK' || type === 'BRANCH_DEEPLINK_NO_LPA';
  return {
    'x-nr-entry-type': type,
    'x-nr-entry-url': isLink ? entry?.entryRequestURL : undefined,
  };
}

async function showFailure(
  { appEntryRequestContext }: UserStateRequest,
  { status }: CallFailure,
): Promise<void> {
  const session = await fetchStateORStoreSession();
  dispatch(dismissLottieLoader());
  if (!session?.isLoggedIn) {
    if (!isSigningIn()) {
      redirectToLoginPage('fetchStateORStoreSession');
    }
  } else if (!session.isUPISessionActive || appEntryRequestContext) {
    push(Routes.ErrorScreen, {
      url: '/error/usertStateFailed',
      errorScreenType:
        status === 'TIMEOUT_ERROR'
          ? 'LOW_CONNECTIVITY_USER_STATE'
          : 'SOMETHING_WENT_WRONG_USER_STATE',
    });
  }
}
