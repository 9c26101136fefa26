import type { ActionSource } from '../answers/sources.ts';
import { showMessage } from '../builders/answer.ts';
import { failFirstBank } from '../dataSync/bankFailure.ts';
import { accountSetupActions } from './accountSetup.ts';
import { acceptForgottenPinCode, sendForgottenPinCode, setAppPin } from './appPin.ts';
import { checkBalance } from './balance.ts';
import { billActions } from './bills.ts';
import { payCardBill } from './cardBill.ts';
import { changeData } from './changeData.ts';
import { formActions } from './forms.ts';
import { login, logout, resendLoginCode, sendLoginCode } from './login.ts';
import { moneyRequestActions } from './moneyRequests.ts';
import { onboardingActions } from './onboarding.ts';
import { openDeposit } from './openDeposit.ts';
import { operationActions } from './operations.ts';
import { partnerHandshake } from './partnerCards.ts';
import { paymentActions } from './payments.ts';
import { recharge } from './recharge.ts';
import { answerWithSample } from './sampleAnswers.ts';
import { readIntent, readScan } from './scans.ts';
import { searchActions } from './search.ts';
import { downloadStatement } from './statement.ts';
import { saveSupportChat } from './supportChat.ts';
import { walletActions } from './wallet.ts';
import { widgetActions } from './widgets.ts';

/**
 * For actions that only report something to the server, and for those whose answer is in its
 * headers.
 */
const acknowledge: ActionSource = { answer: () => ({ actionSuccess: true }) };

/** Messages pushed to this phone are for the caller from now on. A signed-out phone gets none. */
const registerPhone: ActionSource = {
  open: true,
  answer: ({ state, user, params: { token } }) => {
    if (user) {
      state.pushTokens.set(String(token), user);
    } else {
      state.pushTokens.delete(String(token));
    }
    return { actionSuccess: true };
  },
};

/** The app reports how the store's request for a review has ended. */
const confirmReview: ActionSource = {
  open: true,
  answer: ({ params }) => showMessage(`Review: ${String(params.reviewState)}`),
};

/** All actions that the server answers, by their type. */
export const actionSources: ReadonlyMap<string, ActionSource> = new Map([
  ['DEV__SEND_LOGIN_CODE', sendLoginCode],
  ['DEV__RESEND_LOGIN_CODE', resendLoginCode],
  ['KVLOGIN__LOGIN', login],
  ['KVLOGIN__LOGOUT', logout],
  ['KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP', sendForgottenPinCode],
  ['KVLOGIN__FORGOT_APP_PIN', acceptForgottenPinCode],
  ['KVUPI__CLIENT_SET_MPIN', setAppPin],
  ['KVUPI__CLIENT_GENERATE_NPCI_TOKEN', acknowledge],
  ['KVUPI__DEREGISTER_UPI_ID', acknowledge],
  ['KVCX__RESTORE_USER', saveSupportChat],
  ['PN_TOKEN_REGISTER', registerPhone],
  ['KVCBC__UPSWING_CUSTOMER_HANDSHAKE', partnerHandshake],
  ...onboardingActions,
  ...accountSetupActions,
  ['KVUPI__BANK_ACCOUNT_CHECK_BALANCE', checkBalance],
  ['KVUPI__UPI_LITE_BALANCE_UPDATE', acknowledge],
  ...paymentActions,
  ['DEV__RECHARGE', recharge],
  ['DEV__PAY_CARD_BILL', payCardBill],
  ['DEV__OPEN_DEPOSIT', openDeposit],
  ...billActions,
  ...operationActions,
  ...moneyRequestActions,
  ...walletActions,
  ['KVUPI__QR_SCAN_AND_PAY', readScan],
  ['KVUPI__INTENT_PAY', readIntent],
  ['DEV__SAMPLE_ANSWER', answerWithSample],
  ['DEV__REVIEWED', confirmReview],
  ['DEV__STATEMENT', downloadStatement],
  // This action does nothing itself: the answer to any action also contains the data that the app
  // has requested.
  ['SYNC_DATA_REQUEST', { ...acknowledge, hold: failFirstBank }],
  ['DEV__CHANGE_DATA', changeData],
  ...searchActions,
  ...formActions,
  ...widgetActions,
]);
