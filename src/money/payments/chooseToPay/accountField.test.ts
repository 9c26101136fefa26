/*
 * Checks how accounts and the wallet become options of the form field: their order, which one is
 * selected, and the texts, tags and badges that they show. The helpers build a wallet and accounts
 * that differ only in the detail under test, and the tables feed these through generateUIJson.
 * Remote settings are held before each test, because the wallet option takes its title, limit and
 * tooltips from the configuration.
 */
import type { UPILiteState } from '@/npci/UPILiteSlice';
import { staticImage } from '@/platform/assets/staticImage';
import { holdRemoteSettings } from '@/testing/remoteSettings';
import type { RankedPayerAccount } from '../accounts/ranking';
import { generateUIJson, markedAccount } from './accountField';
import { ContainerImageBankMapping } from './accountOptionParts';

beforeEach(() => holdRemoteSettings());

/**
 * The amount of 100 is the threshold for the wallet cases below: a balance of 100 can pay, 99
 * can't.
 */
const context = {
  type: 'AGGREGATE_CTA' as const,
  amount: 100,
  mcc: '0000',
  paymentMethodFilters: [],
  paymentAddress: 'meera@kavora',
};

const walletWith = (upiLiteBalance: string): UPILiteState => ({
  upiLiteCLState: {
    header: { isSupported: true, isBound: true, isSyncRequired: false, upiLiteBalance },
  },
  upiLiteAccountDetail: {
    accountStatus: 'ACTIVE',
    bankAccountUniqueId: 'B1',
    lrn: 'L',
  } as UPILiteState['upiLiteAccountDetail'],
  liteBalanceUpdating: false,
  liteReactivating: false,
});
/**
 * Only the account detail is removed. The balance of 800 would cover the amount, so the missing
 * detail alone keeps the wallet out of the list.
 */
const noWallet = { ...walletWith('800'), upiLiteAccountDetail: undefined };

/**
 * Given details are spread last and override the defaults, which describe an account that can pay.
 */
const account = (id: string, given?: Partial<RankedPayerAccount>): RankedPayerAccount => ({
  bankAccountUniqueId: id,
  bankName: 'HDFC Bank',
  maskedAccountNumber: 'XX1234',
  bankAccountType: 'SAVINGS',
  upiPinSet: true,
  disabled: false,
  ...given,
});
const a = account('a');
const b = account('b');
const off = account('off', { disabled: true });

/**
 * The listed ids are joined by spaces in the order of display, and marked is undefined if nothing
 * is selected.
 */
type Case = [
  what: string,
  options: { accounts: RankedPayerAccount[]; wallet: UPILiteState; hasToChoose?: boolean },
  listed: string,
  marked: string | undefined,
];

/**
 * The wallet's option id joins the bankAccountUniqueId and lrn from walletWith.
 */
const lite = 'B1|L';

// The first account is the preselected one.
test.each<Case>([
  [
    'without a wallet the best account is selected',
    { accounts: [a, b, off], wallet: noWallet },
    'a b off',
    'a',
  ],
  [
    'a wallet that can pay comes first and is selected',
    { accounts: [a, off], wallet: walletWith('100') },
    `${lite} a off`,
    lite,
  ],
  [
    'a wallet with too little money comes after the accounts that can pay',
    { accounts: [a, b, off], wallet: walletWith('99') },
    `a b ${lite} off`,
    'a',
  ],
  [
    'a wallet with too little money comes last if all accounts can pay',
    { accounts: [a, b], wallet: walletWith('99') },
    `a b ${lite}`,
    'a',
  ],
  [
    'a wallet with too little money comes first if no account can pay',
    { accounts: [off], wallet: walletWith('99') },
    `${lite} off`,
    undefined,
  ],
  [
    'an empty wallet can be the only option',
    { accounts: [], wallet: walletWith('') },
    lite,
    undefined,
  ],
  [
    'nothing is selected if the user has to choose',
    { accounts: [a], wallet: walletWith('100'), hasToChoose: true },
    `${lite} a`,
    undefined,
  ],
  [
    'the list is empty without accounts and wallet',
    { accounts: [], wallet: noWallet },
    '',
    undefined,
  ],
])('%s', (_, { accounts, wallet, hasToChoose }, listed, marked) => {
  const field = generateUIJson({
    context,
    accounts,
    wallet,
    preselected: accounts[0],
    disableInitialSelection: hasToChoose,
  });
  // Comparing the joined ids checks order, membership and duplicates at once.
  expect(field.options.map(({ id }) => id).join(' ')).toBe(listed);
  expect(field.selectedOption?.id).toBe(marked);
});

test('a tapped account stays selected while it can pay, and no other takes its place', () => {
  // The tapped id is fixed to "b" while the first account, "a", is preselected. A fallback to the
  // preselection would therefore show up as "a".
  const marked = (...accounts: RankedPayerAccount[]) => {
    const choice = { context, accounts, wallet: noWallet, preselected: accounts[0] };
    return markedAccount(generateUIJson(choice), 'b');
  };
  expect(marked(a, b)).toBe('b');
  expect(marked(a, { ...b, disabled: true })).toBeUndefined();
  expect(marked(a)).toBeUndefined();
});

/**
 * A tooltip as fourth text also stands for the info button, which the last expectation derives
 * from the length of the tuple.
 */
type Shown = [title: string, subtitle: string, tag?: string, tooltip?: string];

test.each<[Partial<RankedPayerAccount>, Shown]>([
  [{}, ['HDFC Bank XX1234', 'Bank account']],
  [{ bankAccountType: 'CREDIT' }, ['HDFC Bank CC XX1234', 'Rupay credit card']],
  [{ upiPinSet: false, disabled: true }, ['HDFC Bank XX1234', 'Set UPI PIN']],
  [
    { tagCode: 0, errorMsg: 'Not Eligible', tooltipText: 'Ask the bank', disabled: true },
    ['HDFC Bank XX1234', 'Bank account', 'Not Eligible', 'Ask the bank'],
  ],
  [
    { tagCode: 1, errorMsg: 'Bank is down', tooltipText: 'Later' },
    ['HDFC Bank XX1234', 'Bank account', 'Bank is down'],
  ],
  [
    { tagCode: 1, errorMsg: 'Bank is down', tooltipText: 'Later', disabled: true },
    ['HDFC Bank XX1234', 'Bank account', 'Bank is down', 'Later'],
  ],
])('an account with %j shows %j', (given, shown) => {
  const accounts = [account('a', given)];
  const [option] = generateUIJson({ context, accounts, wallet: noWallet }).options;
  // One account without a wallet gives exactly one option, so the assertion holds.
  const { title, subtitle, tagValue } = option!;
  const texts = [title, subtitle?.value?.text, tagValue?.text, tagValue?.tooltipText];
  expect(texts.filter((text) => text !== undefined)).toEqual(shown);
  expect(tagValue?.actionButton !== undefined).toBe(shown.length === 4);
});

// The limit is checked before the balance: 1000 would cover 600, yet the tag is "Not Eligible". At
// 300.01 the limit isn't exceeded, and the balance is short by 0.01. An empty balance counts as 0.
test.each([
  ['300', 300, undefined],
  ['300', 300.01, 'Low Balance'],
  ['1000', 600, 'Not Eligible'],
  ['', 100, 'Low Balance'],
])('a wallet with a balance of "%s" has this tag for ₹%d: %s', (balance, amount, tag) => {
  const wallet = walletWith(balance);
  const [option] = generateUIJson({
    context: { ...context, amount },
    accounts: [],
    wallet,
  }).options;
  expect(option).toMatchObject({
    title: 'zeniUPI Plus',
    subtitle: { value: { text: `Balance: ₹${balance}` } },
    disabled: tag !== undefined,
  });
  expect(option?.tagValue?.text).toBe(tag);
});

// The bank name is the same in all three cases, which shows that the badge depends on the code
// alone. A code without an entry and a missing code both get the default picture.
test.each([
  ['607152', 'banks/hdfc.webp'],
  ['175016', 'upi_accounts/default_zeni_card.png'],
  [undefined, 'upi_accounts/default_zeni_card.png'],
])('the badge of the bank with the code %s is %s', (code, picture) => {
  const { childImage } = ContainerImageBankMapping('SAVINGS', 'HDFC Bank', code);
  expect(childImage?.source).toBe(staticImage(picture));
});
