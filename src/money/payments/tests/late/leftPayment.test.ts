import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import type { Rule } from '../../../../../backend/control/rules';
import { createPayer, type Payer } from '../faults/payer';

const LATE = 6000;
const PENDING = '/txn/pending_requests';
const STATUS = '/api/qzt/1/dev/status';
const ASKED = 'KVUPI__ACCEPT_COLLECT_REQUEST_PAY';

let payer: Payer;
beforeAll(async () => {
  payer = await createPayer();
});
beforeEach(async () => {
  await payer.control.clearRules();
  await payer.start();
  await payer.comesTo('home');
});

const answerLate = (action: string) => payer.control.addRule({ action, times: 1, delay: LATE });

/** The user reads another page until every late answer is there. */
async function readRequests(): Promise<void> {
  payer.goTo(PENDING);
  await payer.pass(5 * LATE);
  expect(payer.find('No requests')).toBeTruthy();
}

test.each([
  ['a payment', 'KVUPI__SEND_MONEY', 'Meera Iyer'],
  ['a payment to a slow bank', 'KVUPI__SEND_MONEY', 'Slow Bank'],
])('the receipt of %s waits until the user is back', async (_, action, payee) => {
  await answerLate(action);
  await payer.choosePayee(payee, 600);
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.pass(LATE / 2);
  await readRequests();
  payer.phone.pressBack();
  await payer.see('Paid to');
  expect(payer.readReceipt()?.payee).toBe(payee);
});

test('the receipt of a closed wallet waits until the user is back', async () => {
  await payer.loadWallet();
  await answerLate('KVUPI__UPI_LITE_DEREGISTRATION_CRED_BLOCK');
  payer.goTo('/dev/pay');
  await payer.tap('Close UPI Lite');
  await payer.pass(LATE / 2);
  await readRequests();
  payer.phone.pressBack();
  await payer.see('Paid to');
});

test('the receipt of a closed wallet opens, even if the NPCI library is slow', async () => {
  await payer.loadWallet();
  payer.phone.delay('RiloUpiHandlerModule', 'registerUPILiteState', 2 * LATE);
  payer.goTo('/dev/pay');
  await payer.tap('Close UPI Lite');
  await payer.pass(LATE);
  expect(payer.sight()).toBe('Payment in process');
  await payer.see('Paid to');
});

test('a step of the wallet opens its page, even if it answers the first call of a payment', async () => {
  const actionResponseContext = {
    type: 'KVUPI__UPI_LITE_REGISTER_ARPC',
    clLibraryAction: { params: { arpc: 'an update' } },
    postExecuteAction: { type: 'NAVIGATION', url: PENDING },
  } as const;
  const envelope = { RESPONSE: { actionSuccess: true, actionResponseContext } };
  await payer.control.addRule({ action: 'KVUPI__UPI_LITE_ADD_MONEY_INIT', envelope });
  payer.goTo('/dev/pay');
  await payer.tap('Load ₹500');
  await payer.see('No requests');
});

test('the reason why a payment was refused waits until the user is back', async () => {
  await answerLate('KVUPI__SEND_MONEY');
  payer.goTo('/txn/amt?to=B2');
  await payer.type('Amount in rupees', '150');
  await payer.tap('Pay ₹150');
  await payer.givePin('000000');
  await payer.pass(1000);
  payer.goTo(PENDING);
  await payer.pass(LATE);
  expect(payer.find('Wrong UPI PIN')).toBeUndefined();
  payer.phone.pressBack();
  await payer.see('Wrong UPI PIN');
  expect((await payer.seeLabel('Amount in rupees')).props.value).toBe('150');
});

test('after a logout, nobody reads why the last user’s payment was refused', async () => {
  await answerLate('KVUPI__SEND_MONEY');
  payer.goTo('/txn/amt?to=B2');
  await payer.type('Amount in rupees', '150');
  await payer.tap('Pay ₹150');
  await payer.givePin('000000');
  await payer.pass(1000);
  payer.goTo('/dev/answers');
  await payer.pass(2 * LATE);
  await payer.tap('Log out');
  await payer.tap('Continue as 9000000001');
  expect(payer.find('Wrong UPI PIN')).toBeUndefined();
  await payer.comesTo('home');
});

test('a PIN that is typed after a link has opened another page still pays, and shows the receipt', async () => {
  await payer.choosePayee('Meera Iyer', 600);
  await payer.tap('Pay ₹600');
  await payer.comesTo('PIN page');
  payer.goTo(PENDING);
  await payer.pass(1000);
  await payer.givePin();
  await payer.see('Paid to');
});

test('the same payment can be made again once it has been answered', async () => {
  const before = (await payer.payments()).length;
  for (const delay of [LATE, 0]) {
    await payer.control.addRule({ action: 'KVUPI__SEND_MONEY', times: 1, delay });
    payer.goTo('/txn/amt?to=B2');
    await payer.type('Amount in rupees', '150');
    await payer.tap('Pay ₹150');
    await payer.givePin();
    await payer.pass(1000);
    await (delay > 0 && readRequests());
  }
  await payer.see('Paid to');
  expect(await payer.payments()).toHaveLength(before + 2);
});

test('a refused UPI PIN offers no payment again that is being sent', async () => {
  await answerLate('KVUPI__SEND_MONEY');
  await payer.choosePayee('Meera Iyer', 600);
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.pass(1000);
  const envelope = { RESPONSE: { actionSuccess: false } };
  await payer.control.addRule({ action: 'KVUPI__BANK_ACCOUNT_SET_PIN_CARD', envelope });
  payer.goTo('/dev/actions');
  await payer.tap('KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT');
  await payer.givePin();
  await payer.pass(LATE);
  expect(payer.sight()).toBe('something else');
});

test.each([
  ['/upi_lite/addmoney', '100', 'Add money'],
  ['/txn/amt?to=B2', '150', 'Pay ₹150'],
])('after a refusal, %s still has the amount that was typed', async (page, amount, button) => {
  payer.goTo(page);
  await payer.type('Amount in rupees', amount);
  await payer.tap(button);
  await payer.givePin('000000');
  await payer.see('Wrong UPI PIN');
  expect((await payer.seeLabel('Amount in rupees')).props.value).toBe(amount);
  await payer.tap(button);
  await payer.givePin();
  await payer.see('Paid to');
});

describe('after a web page has asked the server and closed itself', () => {
  const say = (type: string) =>
    payer.webPageSays({ url: WEB_ORIGIN, data: JSON.stringify({ type, params: {} }) });

  async function openWebPage(): Promise<void> {
    payer.goTo('/dev/actions');
    await payer.tap('CX__OPEN_WEB_VIEW');
    await payer.pass(1000);
  }

  beforeEach(async () => {
    const context = {
      type: 'DEFAULT_ACTION_RESPONSE',
      action: { type: 'NAVIGATION', url: PENDING },
    };
    const envelope = { RESPONSE: { actionSuccess: true, actionResponseContext: context } };
    await payer.control.addRule({ action: ASKED, envelope, delay: LATE });
  });

  test.each(['KV__CLOSE_WEBVIEW', 'CLIENT_CLOSE_PAGE'])(
    '%s: the answer leads on',
    async (close) => {
      await openWebPage();
      await say(ASKED);
      await say(close);
      await payer.pass(LATE);
      await payer.see('No requests');
    },
  );

  test('the answer to a later visit, which ended with Back, opens nothing', async () => {
    await openWebPage();
    await say('KV__CLOSE_WEBVIEW');
    await openWebPage();
    await say(ASKED);
    payer.phone.pressBack();
    await payer.pass(2 * LATE);
    expect(payer.find('No requests')).toBeUndefined();
  });
});

const next = { type: 'NAVIGATION', url: '/demo/two', loginType: 'LOGIN_NOT_REQUIRED' } as const;
const goOn = { type: 'DEFAULT_ACTION_RESPONSE', action: next } as const;
const askServer = { ...goOn, action: { ...next, type: 'NEXT_STEP' } };

const lateNextPage: Rule[] = [
  { path: STATUS, delay: LATE / 2, times: 1 },
  { page: '/demo/two', delay: LATE },
];
const lateNextStep: Rule[] = [
  {
    path: STATUS,
    delay: LATE / 2,
    envelope: { RESPONSE: { hasStateChanged: true, actionResponseContext: askServer } },
  },
  {
    action: 'NEXT_STEP',
    delay: LATE,
    envelope: { RESPONSE: { actionSuccess: true, actionResponseContext: goOn } },
  },
];

test.each<[string, string, Rule[], close: () => unknown]>([
  ['closed', 'A card application', lateNextPage, () => payer.phone.pressBack()],
  ['closed during the server’s next step', 'A page', lateNextStep, () => payer.phone.pressBack()],
  ['declined', 'A card application', lateNextPage, () => payer.tap('Decline')],
])(
  'a waiting page leads on after a request for money over it was %s',
  async (_, wait, rules, close) => {
    await Promise.all(rules.map((rule) => payer.control.addRule(rule)));
    payer.goTo(`/dev/waiting?for=${wait}`);
    await payer.see(wait);
    await askForMoney();
    await payer.pass(LATE);
    await close();
    await payer.see('Last bill');
  },
);

test('after a request for money was declined, the receipt below it is still complete', async () => {
  await payer.choosePayee('Meera Iyer', 600);
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.see('Paid to');
  await askForMoney();
  await payer.tap('Decline');
  await payer.see('Paid to');
  expect(payer.readReceipt()).toMatchObject({ payee: 'Meera Iyer', amount: '₹600' });
});

test.each([
  ['recharge plans', '/dev/recharge', 'Ravi Menon', /days/],
  ['account', '/upi/onboard/upi_accounts', 'Set a UPI PIN', /XX1004/],
])(
  'after a request for money was declined, the page below it still has its %s',
  async (_, url, open, sight) => {
    payer.goTo(url);
    await payer.tap(open);
    await payer.see(sight);
    await askForMoney();
    await payer.tap('Decline');
    await payer.pass(LATE);
    await payer.see(sight);
  },
);

async function askForMoney(): Promise<void> {
  const { token } = payer.phone.modules.FirebaseMessaging.state;
  const message = await payer.control.push({ kind: 'Asks for money', to: '9000000001', token });
  payer.phone.receivePush(message!);
  await payer.see(/asks for/);
}
