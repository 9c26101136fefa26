import { setChance } from '@/platform/chance';
import type { Ranking } from '../accounts/ranking';
import {
  chooseToPayAction,
  decidePaymentStart,
  sendMoneyAction,
  type StartStep,
  type PaymentBasis,
  type StartOptions,
} from './paymentStart';

const account = { bankAccountUniqueId: 'B1', disabled: false };
const ranked = (confirmBtnAction: Ranking['confirmBtnAction']): Ranking => ({
  preselectedItem: account,
  confirmBtnAction,
  sortedAccountsList: [account],
  allowsCcPayment: true,
});
const byAccount: PaymentBasis['payer'] = { kind: 'ACCOUNT', id: 'B1', account };
const byWallet: PaymentBasis['payer'] = { kind: 'WALLET', id: 'B1|L1', balance: 800 };

const [PAYS, ASKS, CANT] = ['SEND_MONEY', 'CHOOSE_TO_PAY', 'DISABLED'] as const;
const choosing = { openChooseToPay: true };
type Action = Ranking['confirmBtnAction'];
test.each<[string, StartOptions, PaymentBasis['payer'], boolean, Action | undefined, StartStep]>([
  // The last columns: whether the preselection has changed, the ranking, and the meaning of "Pay".
  ['the preselected account pays at once', {}, byAccount, false, PAYS, 'PAY'],
  ['the ranking can ask the user to choose', {}, byAccount, false, ASKS, 'CHOOSE_ACCOUNT'],
  ['the user chooses if no account can pay', {}, undefined, false, CANT, 'CHOOSE_ACCOUNT'],
  ['the user chooses if there is no ranking', {}, undefined, false, undefined, 'CHOOSE_ACCOUNT'],
  ['a changed preselection doesn’t pay unasked', {}, byAccount, true, PAYS, 'CHANGE_ACCOUNT'],
  ['a changed preselection doesn’t stop the wallet', {}, byWallet, true, ASKS, 'PAY'],
  ['the user can replace the account', choosing, byAccount, false, PAYS, 'CHANGE_ACCOUNT'],
  ['the user can replace the wallet', choosing, byWallet, false, PAYS, 'CHANGE_ACCOUNT'],
  ['the user’s own choice pays', { ...choosing, sendMoney: true }, undefined, true, CANT, 'PAY'],
])('%s', (_, options, payer, hasPreselectionChanged, action, next) => {
  const ranking = action && ranked(action);
  expect(decidePaymentStart(options, { payer, hasPreselectionChanged, ranking })).toBe(next);
});

const basis: PaymentBasis = {
  details: {
    amount: 150.5,
    paymentAddress: '9876500001',
    upiRequestId: 'R1',
    payeeDetails: { vpa: 'ravi@kavora', mcc: '5411', paymentMethodFilters: ['ALLOW_CC'] },
  },
  ranking: ranked('SEND_MONEY'),
  payer: byAccount,
  hasPreselectionChanged: false,
};
const unknownPayee: PaymentBasis = {
  details: { amount: 0, paymentAddress: 'upi://pay', payeeDetails: null },
  hasPreselectionChanged: false,
};

test('the start of a payment names the payee, the account and the order', () => {
  const fromPage = sendMoneyAction(basis, 'rent', 'CONTACT', { upiRequestId: undefined });
  expect(fromPage).toStrictEqual({
    type: 'KVUPI__SEND_MONEY_INIT_V2',
    loginType: 'LOGIN_NOT_REQUIRED',
    params: {
      paymentAddress: '9876500001',
      selectedBankAccountId: 'B1',
      amount: 150.5,
      note: 'rent',
      mode: 'CONTACT',
      allowsCcPayment: true,
      payeeMCC: '5411',
      payeeContactNumber: '9876500001',
      shownPayee: { vpa: 'ravi@kavora' },
      upiRequestId: 'R1',
    },
    tracking: { ck: 'ConfirmClicked', cv: 'Saving Account' },
  });
  const chosen = { selectedBankAccountId: 'B2', amount: '150.50', sendMoney: true };
  expect(sendMoneyAction(unknownPayee, '', 'SCAN', chosen).params).toStrictEqual({
    paymentAddress: 'upi://pay',
    note: '',
    mode: 'SCAN',
    allowsCcPayment: false,
    ...chosen,
  });
});

test('the click event names the kind of the preselected account, even if another one pays', () => {
  const preselectedItem = { ...account, bankAccountType: 'CREDIT' as const };
  const ranking = { ...ranked('SEND_MONEY'), preselectedItem };
  const action = sendMoneyAction({ ...basis, ranking }, '', 'VPA', { selectedBankAccountId: 'B2' });
  expect(action.tracking?.cv).toBe('Credit Account');
});

test('the choice of an account opens with the payment and the ranked accounts', () => {
  const restore = setChance({ newId: () => 'ID' });
  const options: StartOptions = { submitDisabled: true, navigationMode: 'replace' };
  expect(chooseToPayAction(basis, 'rent', 'CONTACT', options)).toEqual({
    type: 'NAVIGATION',
    url: '/txn/client/chooseToPay',
    screenType: 'BottomSheet',
    loginType: 'LOGIN_NOT_REQUIRED',
    params: {
      requestContext: {
        type: 'AGGREGATE_CTA',
        amount: 150.5,
        mcc: '5411',
        paymentMethodFilters: ['ALLOW_CC'],
        paymentAddress: '9876500001',
        vpa: 'ravi@kavora',
        note: 'rent',
        mode: 'CONTACT',
        upiRequestId: 'R1',
        submitDisabled: true,
      },
      screenParams: {
        initialAccountsList: [account],
        initialSelectedAccount: account,
        submitDisabled: true,
      },
      mode: 'replace',
    },
    tracking: {
      pgid: 'kvtra-dynam-1t003',
      pgiid: 'ID',
      loginStatus: 'login:orbana',
      pn: 'SelectPaymentMethod',
    },
  });
  restore();

  const unmarked = { ...options, noSelection: true };
  expect(chooseToPayAction(basis, '', 'VPA', unmarked).params?.screenParams).toEqual({
    initialAccountsList: [account],
    submitDisabled: false,
    disableInitialSelection: true,
  });
  expect(chooseToPayAction(unknownPayee, '', 'SCAN', {}).params?.requestContext).toStrictEqual({
    type: 'AGGREGATE_CTA',
    amount: 0,
    mcc: '0000',
    paymentMethodFilters: [],
    paymentAddress: 'upi://pay',
    note: '',
    mode: 'SCAN',
  });
});
