import type { Action } from '@/network/wire/action';
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { page, click } from '../../builders/page.ts';
import { card, cardSlot, header, type Card } from '../../builders/widgets.ts';

const name = { pn: 'DevActions', pgid: 'dev_actions' };
const shareContext = { text: { text: 'Pay me with Kavora' } };

const groups: Readonly<Record<string, Action[]>> = {
  Pages: [
    navigate('/demo/two'),
    navigate('https://example.com/help', { screenType: 'openUrlExternal' }),
    action('REFRESH'),
    action('CLIENT_CLOSE_PAGE'),
    action('KV__CLOSE_WEBVIEW'),
    action('CARD_DETAILS_FETCHED_SUCCESSFULL'),
  ],
  Server: [
    action('DEV__SAMPLE_ANSWER', { params: { sample: 'Show a message' } }),
    action('CLIENT_CHECK_INTERNET'),
    action('CLIENT_RETRIGGER_USER_STATE'),
    action('CLIENT_RETRIGGER_ACTION'),
    action('CLIENT_REFETCH_PAGE'),
  ],
  Phone: [
    action('CLIENT_SHARE', { params: { dataAction: { shareContext } } }),
    action('CLIENT_SHARE_IMAGE', { params: { dataAction: { shareContext } } }),
    action('CLIENT_SEND_MAIL', { params: { mailTo: 'help@example.com', subject: 'Help' } }),
    action('CLIENT_COPY_TO_CLIPBOARD', {
      params: { clipboardText: 'asha@kavora', clipboardNudgeText: 'UPI ID copied' },
    }),
    action('NATIVE_OPEN_SETTINGS'),
    action('NATIVE_EXIT_APP'),
    action('CLIENT_APP_EXIT'),
    action('FORCE_APP_UPDATE'),
    action('CLIENT_REAUTHENTICATE'),
    action('NO_INTERNET_RETRY'),
    action('CLIENT_DOWNLOAD_QR'),
    action('CARD_DETAILS_FETCHED_FAILURE'),
  ],
  'Web and partners': [
    action('CX__OPEN_WEB_VIEW', { url: '/rewards' }),
    action('CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS', { url: '/rewards' }),
    action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', { url: '/rewards' }),
    action('CLIENT_UPSWING_INVOKE_DEEPLINKS', { params: { deeplink: 'cards://offers' } }),
    action('KVCBC__UPSWING_TO_INVOKE_SDK'),
    action('CLIENT_INVOKE_UPSWING_SDK_FOR_SET_UPI_PIN'),
    action('CLIENT_INVOKE_CX'),
  ],
  Payments: [
    'KVUPI__ACCEPT_COLLECT_REQUEST_PAY',
    'KVUPI__SEND_MONEY_INIT_V2',
    'KVUPI__SEND_MONEY_INIT',
    'KVUPI__AUTOPAY_INIT',
    'KVREWARDS__INITIATE_REDEMPTION',
    'KVUPI__SIM_BINDING',
    'ROUTE_SIM_SELECT',
    'KVUPI__BLOCK_USER',
    'KVUPI__DECLINE_COLLECT_REQUEST',
    'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT',
    'KVUPI__REGISTER_UPI_LITE',
    'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK',
    'KVUPI__UPI_LITE_MANUAL_REACTIVATION',
    'KVUPI__LITE_ELIGIBLE_BANKS_CHECK',
    'KVUPI__CLIENT_SET_MPIN',
    'KVLOGIN__FORGOT_APP_PIN',
    'CLIENT_HANDLE_BACKPRESS',
    'CLIENT_INTENT_CLOSE',
    'CLIENT_CANCEL_INTENT_TXN',
    'WEBVIEW_PAYMENT_INTENT',
  ].map((type) => action(type)),
};

/** A card for each thing that the app does itself, and one for what it asks the server. */
export const actions: PageSource = {
  open: true,
  answer: () =>
    page(
      name,
      Object.entries(groups).map(([title, group]) =>
        cardSlot(title, group.map(cardOf), { header: header(title) }),
      ),
      { pageTitle: 'Actions' },
    ),
};

function cardOf(run: Action): Card {
  return card(run.type, run.url, {
    ...run,
    tracking: click(name, run.type, 'CARD_SUMMARY_LIST'),
  });
}
