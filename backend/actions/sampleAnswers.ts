import type { ActionParams, ShareContext } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import type { ActionSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { click } from '../builders/page.ts';
import { ownWebsite } from '../builders/websites.ts';

export const answersPage = { pn: 'Answers', pgid: 'answers' };

const here = '/dev/answers';
const home = '/homepage';
const wallet = { mobileNumber: '9000000001', accountRef: 'B1' };
const clLibraryAction = { params: { ...wallet, xmlPayload: '<lite/>' } };
const postExecuteAction = action('KVUPI__UPI_LITE_BALANCE_UPDATE');

function opening(params?: ActionParams, url = here): ActionResponseContext {
  return { type: 'DEFAULT_ACTION_RESPONSE', action: navigate(url, { params }) };
}

function onDevice(type: string, params?: ActionParams, url?: string): ActionResponseContext {
  return { type: 'DEFAULT_ACTION_RESPONSE', action: action(type, { url, params }) };
}

function sharing(shareContext?: ShareContext): ActionResponseContext {
  return onDevice('CLIENT_SHARE', shareContext && { dataAction: { shareContext } });
}

/** An answer for every next step that the server can give the app, by the title of its button. */
export function sampleAnswers(origin: string): Record<string, ActionResponseContext> {
  return {
    'Open a page': opening(),
    'Open a page, forget the others': opening({ mode: 'clear' }),
    'Open a page in place of this one': opening({ mode: 'replace' }),
    'Go to a page': opening({ mode: 'navigate' }),
    'Open a page over the homepage': opening({ mode: 'persist_homepage' }),
    'Open the homepage afresh': opening(undefined, 'homepage'),
    'Open as a mocked user': opening({ mockedUser: true }),
    'Report a payment, open a page': opening({ transactionstatus: 'SUCCESS' }),
    'Open a web page': onDevice(
      'CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS',
      { requestContext: { preventScreenCapture: true } },
      `${ownWebsite(origin)}/rewards`,
    ),
    'Share a text': sharing({ text: { text: 'Pay me with Kavora' } }),
    'Share nothing': sharing(),
    'Open the partner’s cards': onDevice('KVCBC__UPSWING_TO_INVOKE_SDK'),
    'Open a link of the partner’s cards': onDevice('CLIENT_UPSWING_INVOKE_DEEPLINKS', {
      deeplink: 'cards://offers',
      deeplinkIos: 'cards-ios://offers',
    }),
    'Answer the partner’s handshake': { type: 'KVCBC__UPSWING_INVOKE_SDK', ici: 'ici', gst: 'gst' },

    'Verify the login': { type: 'LOGIN_VERIFY_V2' },
    'Go on after the login': {
      type: 'LOGIN_ID_VERIFY_V2',
      landingPageAction: { originalUrl: home },
    },
    'Log in': { type: 'LOGIN_V2', retUrl: home },
    'Log in, welcome first': { type: 'LOGIN_V2', retUrl: home, cvpEnabled: true },
    'Choose an app PIN': { type: 'CLIENT_SET_APP_PIN' },
    'Ask for the app PIN, go on': {
      type: 'KVUPI__CLIENT_MPIN_ACTION_RESPONSE',
      clientUri: '/set-app-pin',
      postMpinExecutionAction: navigate(home),
    },
    'Change the app PIN': {
      type: 'KVUPI__CLIENT_MPIN_ACTION_RESPONSE',
      clientUri: '/change-app-pin',
      postMpinExecutionAction: navigate(home),
    },

    'Show a message': { type: 'TOAST_MESSAGE', toastMessage: 'All done', toastType: 'SUCCESS' },
    'Refresh a page': { type: 'PAGE_REFRESH_ACTION_RESPONSE', action: navigate(here) },
    'Start a cool-down': {
      type: 'TIMER_KEY_VALUE_ACTION_RESPONSE',
      clientTimer: true,
      timerKeyType: 'DEVICE_BINDING',
      expiryTimeMS: 60_000,
      action: navigate('/dev/design'),
    },
    'Send the binding SMS': {
      type: 'CLIENT_SEND_MESSAGE',
      networkProvider: '+915550001234',
      messageContent: 'BIND 4711',
      subscriptionId: '1',
      readMessageFromInbox: true,
      postExecuteAction: navigate(here),
    },

    'Close after a payment': {
      type: 'INTENT_ACTION_RESPONSE',
      action: navigate(here, { params: { transactionstatus: 'SUCCESS' } }),
      closeIntentData: { Status: 'SUCCESS' },
      pageTimeout: 5000,
    },
    'Return to the amount': {
      type: 'FAILED_TXN_RESPONSE',
      dataMap: { mode: 'VPA', paymentAddress: 'ravi@kavora' },
      errorTitle: 'Payment failed',
    },

    'Wallet: ask for its PIN': {
      type: 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK',
      clLibraryAction,
      postExecuteAction,
    },
    'Wallet: read its balance': {
      type: 'CLIENT_UPDATE_CL_GET_BALANCE_ACTION',
      clLibraryAction,
      clPostExecuteAction: postExecuteAction,
    },
    'Wallet: register': {
      type: 'CLIENT_REGISTER_CL_SYNC_ARPC_GET_BALANCE_ACTION',
      clLibraryAction,
      postExecuteAction,
    },
    'Wallet: update': { type: 'KVUPI__UPI_LITE_REGISTER_ARPC', clLibraryAction, postExecuteAction },
    'Wallet: close': {
      type: 'CLIENT_DEREGISTER_LITE_CL_ACTION',
      clLibraryAction: { params: wallet },
      postExecuteAction,
    },
  };
}

export const answerWithSample: ActionSource = {
  open: true,
  answer: ({ origin, params }) => ({
    actionSuccess: true,
    actionResponseContext: sampleAnswers(origin)[String(params.sample)],
    trackingContext: { tracking: click(answersPage, 'SampleAnswer', 'BUTTON_LIST_WIDGET') },
  }),
};
