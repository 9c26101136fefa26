import type { PageSource } from '../answers/sources.ts';
import { LINKED_BANK_PAGE, linkedBank, selectBank, setPin } from './accountSetup.ts';
import { PAYEE_PAGE, payeePage } from './amount.ts';
import {
  ACCOUNT_READY_PAGE,
  accountReady,
  ACCOUNTS_PAGE,
  balance,
  BALANCE_PAGE,
  CHANGE_PIN_PAGE,
  changePin,
  LINK_PAGE,
  linkedAccounts,
  SELECT_BANK_PAGE,
  SET_PIN_PAGE,
  upiAccounts,
} from './bankAccounts.ts';
import { billPages } from './bills.ts';
import { cardsHome } from './cardsHome.ts';
import { amount, selfPay, SELF_PAY_PAGE } from './classicAmount.ts';
import {
  invite,
  inviteWithoutCards,
  PAY_ADDRESS_PAGE,
  PAY_CONTACT_PAGE,
  payAddress,
  payContact,
  rechargeContact,
} from './contactSearch.ts';
import { collapsible } from './demo/collapsible.ts';
import { empty } from './demo/empty.ts';
import { faults, throwing, failing, slow } from './demo/faults.ts';
import { long } from './demo/long.ts';
import { nudgePages } from './demo/nudges.ts';
import { one } from './demo/one.ts';
import { receipt as demoReceipt } from './demo/receipt.ts';
import { search } from './demo/search.ts';
import { sheet } from './demo/sheet.ts';
import { split } from './demo/split.ts';
import { tabs } from './demo/tabs.ts';
import { tabView } from './demo/tabView.ts';
import { ttl } from './demo/ttl.ts';
import { two } from './demo/two.ts';
import { depositHome, newDeposit, NEW_DEPOSIT_PAGE } from './depositHome.ts';
import { actions } from './dev/actions.ts';
import { answers } from './dev/answers.ts';
import { cards, errorCard } from './dev/cards.ts';
import { changing, CHANGING_PAGE, changingTabs, CHANGING_TABS } from './dev/changing.ts';
import { contacts } from './dev/contacts.ts';
import { design } from './dev/design.ts';
import { formPages } from './dev/forms/index.ts';
import { pay } from './dev/pay.ts';
import { recharge } from './dev/recharge.ts';
import { services } from './dev/services.ts';
import { start } from './dev/start.ts';
import { sampleStatement } from './dev/statement.ts';
import { storesPage } from './dev/stores.ts';
import { waiting, WAITING_PAGE } from './dev/waiting.ts';
import { widgetPages } from './dev/widgets/index.ts';
import { FORGOTTEN_PIN_PAGE, forgottenPin } from './forgottenPin.ts';
import { history, recharges, RECHARGES_PAGE } from './history.ts';
import { homepage } from './homepage.ts';
import { login, loginCode, LOGIN_CODE_PAGE } from './login.ts';
import { mandate } from './mandate.ts';
import { moneyRequests, REQUESTS_PAGE } from './moneyRequests.ts';
import {
  onboardingStart,
  SIM_PAGE,
  simSelect,
  verifying,
  VERIFYING_PAGE,
  wrongSim,
  WRONG_SIM_PAGE,
} from './onboarding.ts';
import { operationDone, OPERATION_DONE_PAGE } from './operationDone.ts';
import { ownCode, OWN_CODE_PAGE } from './ownCode.ts';
import { PARTNER_CARD_PIN_PAGE, partnerCardPin } from './partnerCardPin.ts';
import { BILL_PAGE, PAYMENT_PAGE, paymentDetails } from './paymentDetails.ts';
import { PENDING_PAGE, pendingPayment } from './pending.ts';
import { LOGOUT_PAGE, logoutSheet, profile } from './profile.ts';
import { BILL_RECEIPT_PAGE, receipt, RECEIPT_PAGE } from './receipt.ts';
import { rechargeNetworkPages } from './rechargeNetwork.ts';
import { PLAN_PAGE, rechargePlans, WHOSE_PHONE_PAGE } from './rechargePlans.ts';
import { redeemed, REDEEMED_PAGE, rewards, REWARDS_PAGE } from './rewards.ts';
import { scan } from './scanAndPay.ts';
import { statement, STATEMENT_PAGE } from './statement.ts';
import { upiLitePages } from './upiLite.ts';

/** The source of every page, by the page's path. */
export const pageSources: ReadonlyMap<string, PageSource> = new Map([
  ['/login', login],
  [LOGIN_CODE_PAGE, loginCode],
  ['/homepage', homepage],
  // Answers that open the home page afresh use this path.
  ['homepage', homepage],
  ['/cards/home', cardsHome],
  ['/deposit/home', depositHome],
  [NEW_DEPOSIT_PAGE, newDeposit],
  [REWARDS_PAGE, rewards],
  [REDEEMED_PAGE, redeemed],
  ['/txn/history_v3', history],
  [RECHARGES_PAGE, recharges],
  [PAYMENT_PAGE, paymentDetails],
  [BILL_PAGE, paymentDetails],
  [STATEMENT_PAGE, statement],
  [PENDING_PAGE, pendingPayment],
  [RECEIPT_PAGE, receipt],
  [BILL_RECEIPT_PAGE, receipt],
  ['/txn/amt', amount],
  [PAYEE_PAGE, payeePage],
  [SELF_PAY_PAGE, selfPay],
  [PAY_CONTACT_PAGE, payContact],
  [PAY_ADDRESS_PAGE, payAddress],
  [WHOSE_PHONE_PAGE, rechargeContact],
  [PLAN_PAGE, rechargePlans],
  ...rechargeNetworkPages,
  ...billPages,
  ['/invite', invite],
  ['/invite/plain', inviteWithoutCards],
  [REQUESTS_PAGE, moneyRequests],
  ['/profile', profile],
  [LOGOUT_PAGE, logoutSheet],
  ['/upi/onboard/start', onboardingStart],
  [SIM_PAGE, simSelect],
  [VERIFYING_PAGE, verifying],
  [WRONG_SIM_PAGE, wrongSim],
  [LINK_PAGE, linkedAccounts],
  [SET_PIN_PAGE, setPin],
  [SELECT_BANK_PAGE, selectBank],
  [LINKED_BANK_PAGE, linkedBank],
  [ACCOUNTS_PAGE, upiAccounts],
  [ACCOUNT_READY_PAGE, accountReady],
  [CHANGE_PIN_PAGE, changePin],
  [BALANCE_PAGE, balance],
  ['/upi/mandate', mandate],
  ...upiLitePages,
  [OPERATION_DONE_PAGE, operationDone],
  [OWN_CODE_PAGE, ownCode],
  [FORGOTTEN_PIN_PAGE, forgottenPin],

  ['/dev/start', start],
  ['/dev/design', design],
  ['/dev/cards', cards],
  ['/dev/error-card', errorCard],
  [CHANGING_PAGE, changing],
  [CHANGING_TABS, changingTabs],
  ['/dev/actions', actions],
  ['/dev/answers', answers],
  ['/dev/stores', storesPage],
  ['/dev/pay', pay],
  ['/dev/recharge', recharge],
  ['/dev/contacts', contacts],
  ['/dev/services', services],
  [PARTNER_CARD_PIN_PAGE, partnerCardPin],
  ['/dev/statement', sampleStatement],
  [WAITING_PAGE, waiting],
  ...formPages,
  ...widgetPages,

  ['/demo/one', one],
  ['/demo/two', two],
  ['/demo/long', long],
  ['/demo/collapsible', collapsible],
  ['/demo/tabs', tabs],
  ['/demo/sheet', sheet],
  ['/demo/tabview', tabView],
  ['/demo/search', search],
  ['/demo/split', split],
  ['/demo/receipt', demoReceipt],
  ['/demo/scan', scan],
  ...nudgePages,
  ['/demo/ttl', ttl],
  ['/demo/empty', empty],
  ['/demo/faults', faults],
  ['/demo/throwing', throwing],
  ['/demo/failing', failing],
  ['/demo/slow', slow],
]);
