/*
 * Checks how getFilteredList judges, orders and preselects accounts for a payment, and how
 * mergeStaticAndDynamicData builds accounts from two parts. The tests describe an account by the
 * fields that differ from a default that can pay, and spread such fragments together. The expected
 * lists depend on the input order too, because the sort is stable and accounts with equal priority
 * stay as they were given.
 */
import { createDefaultPayerAccountDynamicDataToWrite } from '@/money/accounts/PayerAccountDynamicEntry';
import { createDefaultPayerAccountStaticDataToWrite } from '@/money/accounts/PayerAccountStaticEntry';
import type { PayerBankAccount } from '@/npci/CLContextSlice';
import { holdRemoteSettings } from '@/testing/remoteSettings';
import {
  ChooseToPaySlice,
  updateLastUsedBankDetails,
  type ChooseToPayState,
} from '../ChooseToPaySlice';
import {
  getFilteredList,
  mergeStaticAndDynamicData,
  type ChooseToPayAction,
  type PayeeForRanking,
} from './ranking';

// getFilteredList reads its limits, tooltips and cashback rules from the remote settings on each
// call, so they have to be in place before a test ranks anything.
beforeEach(() => holdRemoteSettings());

type Given = Partial<PayerBankAccount>;

const account = (given: Given = {}): PayerBankAccount => ({
  bankAccountUniqueId: 'B',
  bankAccountType: 'SAVINGS',
  enabled: true,
  linked: true,
  primary: false,
  upiPinSet: true,
  bankStatus: 'UP',
  ...given,
});

const card: Given = { bankAccountType: 'CREDIT' };
const axis: Given = { ...card, bankAccountSubType: 'AXIS_UNSECURED' };
const upswing: Given = { ...card, bankAccountSubType: 'UPSWING_SECURED' };
const blocked: Given = { enabled: false };
const low: Given = { bankStatus: 'LOW_SUCCESS_RATE' };
const medium: Given = { bankStatus: 'MEDIUM_SUCCESS_RATE' };
const noPin: Given = { upiPinSet: false };

/**
 * A payee without a code is treated like this one, as a person. Credit lines can't pay a person,
 * whatever the filters say.
 */
const person: PayeeForRanking = { mcc: '0000' };
/**
 * Without filters the shop takes no credit cards, since takesCredit needs one of the two ALLOW
 * filters.
 */
const shop = (...paymentMethodFilters: string[]): PayeeForRanking => ({
  mcc: '5411',
  paymentMethodFilters,
});

/** The tag of an account: its text, its code and its tooltip. */
type Tag = [text: string, code?: number, tooltip?: string];

const isDown = 'Bank is facing high payment failures. Usually back in 30 minutes.';
const bankDown: Tag = ['Bank is down', 1, isDown];
const pinMissing: Tag = ['UPI PIN is not set for this account.'];
const wrongMode: Tag = ['Not Accepting', 3, 'Unable to pay via this mode'];
const noCards = 'Not accepting payment via Credit Card';
const rejected: Tag = ['Not Accepting', 2, "Merchant doesn't accept credit card"];
const above2k: Tag = [
  'Not Accepting',
  4,
  'Amount should not be greater than 2000 for this transaction',
];

// The first rule that applies decides the tag, so rows with several problems pin down the order of
// the rules: a medium bank status, for example, is reported before a missing PIN. Limits are tried
// on both sides: ₹2000 passes ALLOW_CC_UNDER_2K and ₹2000.01 doesn't, while the Axis cashback is
// earned at ₹100 but not at ₹99.99.
test.each<[Given, PayeeForRanking | undefined, number, canPay: boolean, tag?: Tag]>([
  [{}, person, 500, true],
  [{}, shop('REJECT_CC'), 500, true],
  [{ bankStatus: 'STATUS_NOT_AVAILABLE' }, person, 500, true],
  [
    { ...blocked, disableReason: 'Ask the bank' },
    person,
    500,
    false,
    ['Not Eligible', 0, 'Ask the bank'],
  ],
  [{ ...blocked, ...low, ...noPin }, person, 500, false, ['Not Eligible', 0, '']],
  [noPin, person, 500, false, pinMissing],
  [{ ...medium, ...noPin }, person, 500, false, ['Low Success', 1, isDown]],
  [low, person, 500, false, bankDown],

  [card, person, 500, false, wrongMode],
  [card, undefined, 500, false, wrongMode],
  [card, { paymentMethodFilters: ['ALLOW_CC'] }, 500, false, wrongMode],
  [
    card,
    { ...person, paymentMethodFilters: ['REJECT_CC'] },
    500,
    false,
    ['Not Accepting', 3, noCards],
  ],
  [card, shop('ALLOW_CC', 'REJECT_CC'), 500, false, rejected],
  [card, shop(), 500, false, ['Not Accepting', 2, noCards]],
  [card, { ...shop('ALLOW_CC'), mcc: '6011' }, 500, false, wrongMode],
  [card, shop('ALLOW_CC_UNDER_2K'), 2000, true],
  [card, shop('ALLOW_CC_UNDER_2K'), 2000.01, false, above2k],
  [{ ...card, ...noPin }, shop('ALLOW_CC'), 500, false, pinMissing],

  [{ ...axis, ...low, ...noPin }, shop('ALLOW_CC'), 100, true, ['3% cashback', 5]],
  [{ ...axis, ...low }, shop('ALLOW_CC'), 99.99, false, bankDown],
  [upswing, shop('ALLOW_CC'), 0, true, ['Extra cashback', 5]],
  [{ ...axis, bankAccountType: 'SAVINGS' }, shop('ALLOW_CC'), 100, true],
])('whether %j can pay %j ₹%d: %p', (given, payee, amount, canPay, tag = ['']) => {
  const ranking = getFilteredList([account(given)], amount, payee, {});
  const [text, tagCode, tooltipText] = tag;
  // toEqual treats undefined fields as absent, so an account without a tag, or a tag without a
  // code or tooltip, still matches.
  expect(ranking.sortedAccountsList).toEqual([
    {
      ...account(given),
      disabled: !canPay,
      errorMsg: text || undefined,
      tagCode,
      tooltipText,
      lastUsed: false,
    },
  ]);
});

/**
 * The keys become the account ids, and their order settles ties. For a shop that takes cards,
 * mediumCard and mediumPrimary both get priority 6.4, so the one that is first here stays first.
 */
const everyKind: Record<string, Given> = {
  blocked,
  lowCard: { ...card, ...low },
  lowOther: low,
  lowPrimary: { ...low, primary: true },
  lowUpswing: { ...upswing, ...low },
  noPin,
  mediumCard: { ...card, ...medium },
  mediumOther: medium,
  mediumPrimary: { ...medium, primary: true },
  failed: { primary: true },
  failedToo: {},
  second: {},
  third: { bankAccountType: 'OTHERS' },
  primary: { primary: true },
  card,
  upswing,
  axis,
  unlinked: { linked: false },
};

const accountsOf = (named: Record<string, Given>) =>
  Object.entries(named).map(([id, given]) => account({ ...given, bankAccountUniqueId: id }));

/** The accounts in the order of the list. Those that can't pay are in brackets. */
function listed(accounts: Record<string, Given>, payee: PayeeForRanking, last = '', failed = '') {
  // Stored only as the last payment without credit cards, so it has an effect only if no credit
  // line can pay.
  const paid = { allowCcPayment: false, bankUniqueId: last };
  const ranking = getFilteredList(
    accountsOf(accounts),
    50,
    payee,
    { notAllowedCC: paid },
    Object.fromEntries(failed.split(' ').map((id) => [id, id])),
  );
  return ranking.sortedAccountsList
    .map(({ disabled, bankAccountUniqueId: id }) => (disabled ? `(${id})` : id))
    .join(' ');
}

// For the shop, lowUpswing can pay thanks to its cashback, yet its priority of 8.3 keeps it among
// the accounts with a low status. For a person, axis gets 10 like blocked and follows it only
// because it was given later. The unlinked account is filtered out before the ranking, so neither
// list has it.
test.each([
  [
    'a shop that takes cards',
    shop('ALLOW_CC'),
    'axis upswing card primary second third (mediumCard) (mediumPrimary) (mediumOther) failed failedToo (noPin) lowUpswing (lowCard) (lowPrimary) (lowOther) (blocked)',
  ],
  [
    'a person',
    person,
    'primary second third (mediumPrimary) (mediumOther) (mediumCard) failed failedToo (noPin) (lowPrimary) (lowOther) (lowUpswing) (lowCard) (blocked) (axis) (upswing) (card)',
  ],
])(
  'for %s, the accounts are ordered by kind, bank status and earlier failures',
  (_, payee, order) => {
    expect(listed(everyKind, payee, '', 'failed failedToo')).toBe(order);
  },
);

// The last account gets priority 1 only if it can pay and hasn't failed. After its failure C drops
// to 7.5, behind A with 5 and B with 6. D is blocked, so it keeps priority 10 even if it paid
// last.
test.each([
  ['C', '', 'C A B'],
  ['C', 'C', 'A B C'],
  ['D', '', 'A C B'],
])('after a payment from %s and a failure of "%s", the order is %s', (last, failed, order) => {
  const accounts = { C: {}, B: {}, A: { primary: true }, D: blocked };
  expect(listed(accounts, person, last, failed)).toBe(`${order} (D)`);
});

test('the last account is remembered apart for payees that take credit cards', () => {
  const accounts = accountsOf({ A: {}, B: {}, card });
  // The state keeps one account for each value of allowCcPayment: card has to replace A, while B
  // must survive the later payment by card.
  const lastPayments = [
    { allowCcPayment: true, bankUniqueId: 'A' },
    { allowCcPayment: false, bankUniqueId: 'B' },
    { allowCcPayment: true, bankUniqueId: 'card' },
  ].reduce<ChooseToPayState>(
    (state, paid) => ChooseToPaySlice.reducer(state, updateLastUsedBankDetails(paid)),
    {},
  );
  const preselectedFor = (payee: PayeeForRanking) =>
    getFilteredList(accounts, 50, payee, lastPayments).preselectedItem;
  expect(preselectedFor(shop('ALLOW_CC'))).toMatchObject({ bankAccountUniqueId: 'card' });
  expect(preselectedFor(person)).toMatchObject({ bankAccountUniqueId: 'B', lastUsed: true });
});

// One eligible credit line is enough to make "Pay" ask first, even if a bank account is
// preselected. The failed card drops to 7.5 behind A with 6, but it could still pay. A blocked
// card can't, so it doesn't count.
test.each<[string, ChooseToPayAction, preselected: string, Record<string, Given>]>([
  ['no account', 'DISABLED', '', {}],
  ['no account that can pay', 'DISABLED', '', { A: blocked, B: { linked: false } }],
  ['only bank accounts', 'SEND_MONEY', 'A', { A: {}, B: {} }],
  ['only a credit card', 'CHOOSE_TO_PAY', 'card', { card }],
  ['a credit card that has failed', 'CHOOSE_TO_PAY', 'A', { A: {}, failed: card }],
  ['a credit card that is blocked', 'SEND_MONEY', 'A', { A: {}, card: { ...card, ...blocked } }],
])('with %s, "Pay" means %s', (_, action, preselected, accounts) => {
  const payee = shop('ALLOW_CC');
  const ranking = getFilteredList(accountsOf(accounts), 50, payee, {}, { failed: 'failed' });
  expect(ranking.confirmBtnAction).toBe(action);
  expect(ranking.preselectedItem?.bankAccountUniqueId ?? '').toBe(preselected);
});

test('a damaged setting only switches off its own rules', () => {
  const payee = shop('ALLOW_CC');
  const accounts = { axis, upswing, low, noPin };
  // Without a numeric minimum the Axis line earns no cashback and is judged like any other card.
  // The status setting lets low pay, though it keeps its tag. In the category list, 5411 is a
  // value of an array and not a key, so the shop still takes cards.
  holdRemoteSettings({
    axis_unsecured_txn_cashback: { enabled: true, minimumEligibleTxnValue: null },
    upswing_secured_txn_cashback: 7,
    bank_status_eligibility: { LOW_SUCCESS_RATE: true },
    eligibility_error_msg: [],
    maximum_allowed_amount_mcc_config: { mccNotAcceptingCC: ['5411'] },
  });
  expect(listed(accounts, payee)).toBe('axis upswing (noPin) low');
  const { sortedAccountsList } = getFilteredList(accountsOf(accounts), 50, payee, {});
  // noPin is still refused, but its text is empty because the damaged messages have no
  // UPI_NOT_SET.
  expect(sortedAccountsList.map(({ errorMsg }) => errorMsg)).toEqual([
    undefined,
    undefined,
    '',
    'Bank is down',
  ]);
});

test('an account needs both its parts, and its static fields win', () => {
  const staticEntry = (id: string) =>
    createDefaultPayerAccountStaticDataToWrite({ bankAccountUniqueId: id, digest: 'static' }, 1);
  const dynamicEntry = (id: string, primary = false) =>
    createDefaultPayerAccountDynamicDataToWrite({ bankAccountUniqueId: id, primary }, 2);
  // The result follows the dynamic list. The first B takes its static entry out of the map, so the
  // second B finds none and can neither add a duplicate nor reset primary.
  const merged = mergeStaticAndDynamicData(
    [staticEntry('A'), staticEntry('B'), staticEntry('unpaired')],
    [dynamicEntry('B', true), dynamicEntry('alone'), dynamicEntry('A'), dynamicEntry('B')],
  );
  expect(merged).toMatchObject([
    { bankAccountUniqueId: 'B', primary: true, digest: 'static' },
    { bankAccountUniqueId: 'A', primary: false },
  ]);
  expect(merged).toHaveLength(2);
});
