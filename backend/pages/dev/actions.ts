/*
 * Builds one page with a card for each of many actions, in titled groups, and a form for UPI Lite
 * at the end. Actions that are the same for everyone are constants made when the module loads;
 * those that need the user, a bank account or `origin` are made for each answer. `answer` joins
 * both kinds in `groups`, and `cardOf` turns each action into a card that runs it. The user's bank
 * accounts with a UPI PIN decide whether two further cards appear and what the form offers.
 */
import type { Action } from '@/network/wire/action';
import type { DropdownFieldValue } from '@/network/wire/form';
import type { Slot } from '@/network/wire/page';
import type { SendMoneyInitParams } from '@/network/wire/payment';
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { formSlot, submitButton } from '../../builders/form.ts';
import { alwaysFetched, click, page } from '../../builders/page.ts';
import { foreignWebsite, ownWebsite } from '../../builders/websites.ts';
import { button, card, cardSlot, header, picture, type Card } from '../../builders/widgets.ts';
import type { BankAccount } from '../../dataSync/userRecords.ts';
import { meera, WALLET_NAME } from '../../ledger/parties.ts';
import type { User } from '../../session/users.ts';
import { checkBalance, pinRequest, titleOf } from '../bankAccounts.ts';
import { openHelp } from '../help.ts';
import { SIM_PAGE } from '../onboarding.ts';

/**
 * Shared by the page and the tracking of its cards, so that a tap is reported under the name of
 * the page it happened on.
 */
const name = { pn: 'DevActions', pgid: 'dev_actions' };

/** A card for each action that the app carries out itself, and one for an action of the server. */
export const actions: PageSource = {
  answer: ({ user, origin }) => {
    // Accounts without a UPI PIN are left out, because `registerLite` and the form build PIN
    // requests. `account` is the first that remains. If none does, it is `undefined`: the two
    // cards that need it are left out, and the form has no options.
    const accounts = user.records.bankAccounts.filter(({ changing }) => changing.upiPinSet);
    const [account] = accounts;
    // The keys become the titles of the groups, and their order here is the order on the page.
    // Titles must be unique across the spread objects too: a repeated key would keep its first
    // place but replace the earlier list, and those cards would be gone.
    const groups = {
      ...onPhone,
      Sharing: sharing(origin),
      'Web and partners': webAndPartners(user, origin),
      ...payments,
      'UPI PIN': [...(account ? [checkBalance(user, account)] : []), ...upiPin],
      'UPI Lite': [...(account ? [registerLite(user, account)] : []), ...upiLite],
    };
    return page(
      name,
      [
        ...Object.entries(groups).map(([title, group]) =>
          cardSlot(title, group.map(cardOf), { header: header(title) }),
        ),
        liteForm(user, accounts),
      ],
      { ...alwaysFetched, pageTitle: 'Actions' },
    );
  },
};

/**
 * The type of the action becomes the title of the card, and its `url`, if it has one, the line
 * below. `tracking` comes after the spread, so it replaces any tracking that the action already
 * had.
 */
function cardOf(run: Action): Card {
  return card(run.type, run.url, {
    ...run,
    tracking: click(name, run.type, 'CARD_SUMMARY_LIST'),
  });
}

/**
 * These need neither the user nor `origin`, so they are built once and shared by all answers.
 */
const onPhone = {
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
    action('NATIVE_OPEN_SETTINGS'),
    action('NATIVE_EXIT_APP'),
    action('CLIENT_APP_EXIT'),
    action('FORCE_APP_UPDATE'),
    action('CLIENT_REAUTHENTICATE'),
    action('NO_INTERNET_RETRY'),
    action('CARD_DETAILS_FETCHED_FAILURE'),
  ],
  'SIM card and app PIN': [
    action('ROUTE_SIM_SELECT', { url: SIM_PAGE }),
    // The first SIM card of the simulated phone.
    action('KVUPI__SIM_BINDING', {
      params: {
        sim: 0,
        simInfoList: [{ name: 'Airtel', number: '9876543210', simSlotIndex: 0, ssid: '1' }],
      },
    }),
    action('KVUPI__CLIENT_SET_MPIN'),
    action('KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP'),
    action('KVLOGIN__FORGOT_APP_PIN'),
  ],
};

/**
 * A function, because the address of the picture depends on `origin`. The first two actions share
 * the same text, and only the second adds the picture. The body of the mail is already
 * percent-encoded, with `%20` for a space and `%3F` for a question mark; encoding it again would
 * turn `%20` into `%2520`.
 */
function sharing(origin: string): Action[] {
  const text = { text: 'Pay me with Kavora' };
  const image = picture(origin, 'banks/hdfc.webp');
  return [
    action('CLIENT_SHARE', { params: { dataAction: { shareContext: { text } } } }),
    action('CLIENT_SHARE_IMAGE', { params: { dataAction: { shareContext: { text, image } } } }),
    action('CLIENT_DOWNLOAD_QR'),
    action('CLIENT_SEND_MAIL', {
      params: { mailTo: 'help@example.com', subject: 'Help', body: 'Where%20is%20my%20money%3F' },
    }),
    action('CLIENT_COPY_TO_CLIPBOARD', {
      params: { clipboardText: 'asha@kavora', clipboardNudgeText: 'UPI ID copied' },
    }),
  ];
}

/**
 * The first action carries only the path `/rewards`, while the second carries a full address built
 * from `origin`. The user is needed for `openHelp` alone.
 */
const webAndPartners = (user: User, origin: string): Action[] => [
  action('CX__OPEN_WEB_VIEW', { params: { requestContext: { url: '/rewards', from: 'Actions' } } }),
  action('CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS', {
    url: `${ownWebsite(origin)}/rewards`,
    params: { requestContext: { from: 'Actions' } },
  }),
  action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', {
    url: `${foreignWebsite(origin)}/set-pin`,
    params: { handshakeData: { from: 'Actions' } },
  }),
  action('CLIENT_UPSWING_INVOKE_DEEPLINKS', {
    params: { deeplink: 'cards://offers', deeplinkIos: 'cards-ios://offers' },
  }),
  action('KVCBC__UPSWING_TO_INVOKE_SDK'),
  action('CLIENT_INVOKE_UPSWING_SDK_FOR_SET_UPI_PIN'),
  openHelp(user),
];

/**
 * Both versions of the send action use this object. The bank account is a fixed id and isn't taken
 * from the user's records, so these cards also appear for users who have no account with a UPI
 * PIN.
 */
const payment: SendMoneyInitParams = {
  paymentAddress: meera.vpa,
  selectedBankAccountId: 'B1',
  amount: 10,
  note: '',
  mode: 'VPA',
  allowsCcPayment: false,
  payeeMCC: '0000',
};

/**
 * Shared by the two actions that close an intent, so both report the same status.
 */
const closeIntentData = { Status: 'SUCCESS' };

const payments = {
  Payments: [
    action('KVUPI__SEND_MONEY_INIT_V2', { params: payment }),
    action('KVUPI__SEND_MONEY_INIT', { params: payment }),
    action('KVUPI__ACCEPT_COLLECT_REQUEST_INIT'),
    action('KVUPI__ACCEPT_COLLECT_REQUEST_PAY'),
    action('KVUPI__DECLINE_COLLECT_REQUEST'),
    action('KVUPI__BLOCK_USER'),
    action('KVREWARDS__INITIATE_REDEMPTION'),
  ],
  'For other apps and web pages': [
    action('CLIENT_HANDLE_BACKPRESS', { url: '/errorScreen/cancelPay', screenType: 'BottomSheet' }),
    action('CLIENT_INTENT_CLOSE', { params: { closeIntentData } }),
    action('CLIENT_IN_APP_INTENT_CLOSE', { params: { closeIntentData } }),
    action('CLIENT_CANCEL_INTENT_TXN'),
    action('WEBVIEW_PAYMENT_INTENT', {
      params: {
        upiIntent: 'upi://pay?pa=ravi@kavora&pn=Ravi%20Menon&am=350',
        paymentInitSource: 'WEB',
        redirectUrl: 'https://example.com/paid',
      },
    }),
  ],
  Autopay: [
    action('KVUPI__AUTOPAY_INIT'),
    action('KVUPI__AUTOPAY_APPROVE_INIT'),
    action('KVUPI__AUTOPAY_PAUSE_INIT'),
    action('KVUPI__AUTOPAY_UNPAUSE_INIT'),
    action('KVUPI__AUTOPAY_REVOKE'),
    action('KVUPI__AUTOPAY_UPDATE'),
  ],
};

/**
 * The account in the first action is a fixed id, because the list in `answer` holds only accounts
 * that have a PIN and so can't supply one without.
 */
const upiPin = [
  // This is the account that has no UPI PIN yet.
  action('KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT', { params: { bankAccountUniqueId: 'B4' } }),
  action('KVUPI__BANK_ACCOUNT_SET_PIN_UID_INIT'),
  action('KVUPI__BANK_ACCOUNT_CHANGE_PIN_INIT'),
];

/**
 * Used twice: as a card of its own in `upiLite`, and in `liteForm` as the action that follows the
 * registration. A change of the amount affects both.
 */
const loadWallet = action('KVUPI__UPI_LITE_ADD_MONEY_INIT', { params: { amount: 500 } });

const upiLite = [
  action('KVUPI__UPI_LITE_MANUAL_REACTIVATION'),
  action('KVUPI__LITE_ELIGIBLE_BANKS_CHECK'),
  action('KVUPI__UPI_LITE_DEREGISTRATION'),
  loadWallet,
  action('KVUPI__LITE_AUTOLOAD_CREATE_INIT'),
  action('KVUPI__LITE_AUTOLOAD_PAUSE_INIT'),
  action('KVUPI__LITE_AUTOLOAD_UNPAUSE_INIT'),
  action('KVUPI__LITE_AUTOLOAD_CANCEL_INIT'),
];

/**
 * `note` comes after the spread, so it replaces any note that `pinRequest` sets. The card for UPI
 * Lite and each option of the form get their request from here.
 */
const walletRequest = (user: User, account: BankAccount) => ({
  ...pinRequest(user, account),
  note: `To activate ${WALLET_NAME}`,
});

/**
 * The account is known when the page is built, so its single request goes straight into the
 * params. `liteForm` can't do this, because there the user chooses later.
 */
const registerLite = (user: User, account: BankAccount): Action =>
  action('KVUPI__REGISTER_UPI_LITE', {
    params: { credDetails: walletRequest(user, account) },
  });

/** A form whose action registers UPI Lite for the bank account that is chosen in it. */
function liteForm(user: User, accounts: readonly BankAccount[]): Slot {
  // The id of each option must stay the same as the key used in `credDetailsHashMap` below.
  const selectBankAccount: DropdownFieldValue = {
    formFieldType: 'DROPDOWN',
    name: 'selectBankAccount',
    label: 'Bank account for UPI Lite',
    displayType: 'INLINE',
    inputType: 'RADIO',
    mandatory: true,
    options: accounts.map((account) => ({
      id: account.lasting.bankAccountUniqueId,
      title: titleOf(account),
      fullWidthPress: true,
    })),
  };
  // The choice is made after the page was sent, so the page carries a finished request for each
  // account. For accounts B1 and B2, the map has the keys B1 and B2, and choosing the option B2
  // leads to the request under B2. If the ids of the options and these keys differed, the chosen
  // request couldn't be found.
  const credDetailsHashMap = Object.fromEntries(
    accounts.map((account) => [account.lasting.bankAccountUniqueId, walletRequest(user, account)]),
  );
  // This action carries the whole map and, as its follow-up, the action that loads the wallet.
  const register = action('CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK', {
    params: {
      clLibraryAction: { params: { credDetailsHashMap } },
      postExecuteAction: loadWallet,
    },
  });
  return formSlot('lite', [selectBankAccount], {
    submitButton: submitButton({ button: button(register.type, register) }),
  });
}
