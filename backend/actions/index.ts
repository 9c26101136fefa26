import type { ActionSource } from '../answers/sources.ts';
import { showMessage } from '../builders/answer.ts';
import { failMeanwhile } from '../dataSync/bankFailure.ts';
import { accountSetupActions } from './accountSetup.ts';
import { acceptForgottenPinCode, sendForgottenPinCode, setAppPin } from './appPin.ts';
import { checkBalance } from './balance.ts';
import { billActions } from './bills.ts';
import { payCardBill } from './cardBill.ts';
import { changeData } from './changeData.ts';
import { formActions } from './forms.ts';
import { login, logout, resendLoginCode, sendLoginCode } from './login.ts';
import { onboardingActions } from './onboarding.ts';
import { openDeposit } from './openDeposit.ts';
import { operationActions } from './operations.ts';
import { introduceToPartner } from './partnerCards.ts';
import { paymentRequests } from './paymentRequests.ts';
import { paymentActions } from './payments.ts';
import { recharge } from './recharge.ts';
import { giveSample } from './sampleAnswers.ts';
import { readIntent, readScan } from './scans.ts';
import { searchActions } from './search.ts';
import { tellStatement } from './statement.ts';
import { keepChat } from './supportChat.ts';
import { walletActions } from './wallet.ts';
import { widgetActions } from './widgets.ts';

/** For calls that only tell something, or whose answer stands in its headers. */
const acknowledge: ActionSource = { answer: () => ({ actionSuccess: true }) };

/** Messages to the phone are for this user from now on, or for nobody. */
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

/** After the store has asked for a review. */
const thankForReview: ActionSource = {
  open: true,
  answer: ({ params }) => showMessage(`Review: ${String(params.reviewState)}`),
};

/** Every server action by its type. */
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
  ['KVCX__RESTORE_USER', keepChat],
  ['PN_TOKEN_REGISTER', registerPhone],
  ['KVCBC__UPSWING_CUSTOMER_HANDSHAKE', introduceToPartner],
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
  ...paymentRequests,
  ...walletActions,
  ['KVUPI__QR_SCAN_AND_PAY', readScan],
  ['KVUPI__INTENT_PAY', readIntent],
  ['DEV__SAMPLE_ANSWER', giveSample],
  ['DEV__REVIEWED', thankForReview],
  ['DEV__STATEMENT', tellStatement],
  // What it asks for comes with every answer.
  ['SYNC_DATA_REQUEST', { ...acknowledge, hold: failMeanwhile }],
  ['DEV__CHANGE_DATA', changeData],
  ...searchActions,
  ...formActions,
  ...widgetActions,
]);
