import { action } from '../../../../../backend/builders/action';
import { bottomButton } from '../../../../../backend/builders/message';
import { page } from '../../../../../backend/builders/page';
import { button } from '../../../../../backend/builders/widgets';
import type { Rule } from '../../../../../backend/control/rules';
import { faultAt } from '../../../../../backend/panel/page/paymentFaults';
import { createPayer, type Payer, type Sight } from '../faults/payer';

const LATE = 6000;
const PENDING = '/txn/pending_requests';
const MANDATE = 'upi://mandate?pa=ravi@kavora&am=5';

let payer: Payer;
beforeAll(async () => {
  payer = await createPayer();
});
beforeEach(async () => {
  await payer.control.clearRules();
  await payer.start();
  await payer.comesTo('home');
});

/** Another app asks for a payment or a mandate. */
const ask = (url: string) => payer.phone.raise('AppLinks', 'url', { url });

/** The results that other apps have got since this app was started. */
const heard = () =>
  payer.phone.modules.UPIPayHandlerModule.state.received.map(({ result }) => result);

const orderAt = (payee: string) => `upi://pay?pa=${payee}@kavora&am=600&tr=ORDER7`;

/** Has the user pay ₹600 for the app that asks by `url`, with one of the calls going wrong. */
async function payFor(url: string, fault: Rule): Promise<void> {
  ask(url);
  await payer.see('Pay ₹600');
  await payer.control.addRule(fault);
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.pass(1000);
}

test.each<[string, string, Rule]>([
  ['the answer is late', 'meera@kavora', { action: 'KVUPI__SEND_MONEY' }],
  ['the receipt is late', 'meera@kavora', { page: '/txn/details_v3' }],
  ['the bank is slow', 'slow@kavora', { action: 'KVUPI__SEND_MONEY' }],
])('if %s, another app hears of its payment while the user is elsewhere', async (_, to, call) => {
  await payFor(`upi://pay?pa=${to}&am=600`, { ...call, times: 1, delay: LATE });
  payer.goTo(PENDING);
  await payer.pass(5 * LATE);
  await payer.see('No requests');
  expect(heard()).toEqual([{ Status: 'SUCCESS' }]);
  payer.phone.pressBack();
  await payer.see('Paid to');
  expect(payer.find(/redirecting/)).toBeUndefined();
});

test.each<[string, () => unknown]>([
  ['a link home', () => payer.goTo('/homepage')],
  ['Back', () => payer.phone.pressBack()],
])(
  'an app hears of its payment although %s closes the page before the receipt',
  async (_, close) => {
    ask('upi://pay?pa=slow@kavora&am=600');
    await payer.see('Pay ₹600');
    await payer.control.addRule({ page: '/txn/details_v3', times: 1, delay: 3 * LATE });
    await payer.tap('Pay ₹600');
    await payer.givePin();
    await payer.pass(2 * LATE);
    close();
    await payer.pass(6 * LATE);
    expect(heard()).toMatchObject([{ Status: 'SUCCESS' }]);
  },
);

test('an app hears of its payment once, as soon as the user leaves the receipt that counts down', async () => {
  ask('upi://pay?pa=meera@kavora&am=600');
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.see(/redirecting/);
  payer.goTo(PENDING);
  await payer.see('No requests');
  await payer.pass(100);
  expect(heard()).toHaveLength(1);
  await payer.pass(LATE);
  expect(heard()).toHaveLength(1);
});

test('each app that asks for a mandate hears that it was refused', async () => {
  for (let times = 1; times <= 2; times += 1) {
    ask('upi://mandate?pa=refused@kavora');
    await payer.pass(2 * LATE);
  }
  expect(heard()).toMatchObject([{ Status: 'FAILURE' }, { Status: 'FAILURE' }]);
});

test.each<[string, string, () => unknown]>([
  ['another app’s payment was left open', 'upi://pay?pa=meera@kavora&am=600', () => undefined],
  ['another app’s payment was cancelled', 'upi://pay?pa=meera@kavora&am=600', cancel],
  ['it was cancelled once already', MANDATE, cancel],
])(
  'an app that asks for a mandate hears that the user has cancelled it, after %s',
  async (_, url, leave) => {
    ask(url);
    await payer.see(/Meera|regular payment/);
    await leave();
    const before = heard().length;
    ask(MANDATE);
    await payer.see('This is a regular payment');
    await cancel();
    expect(heard().slice(before)).toMatchObject([{ Status: 'FAILURE' }]);
  },
);

test.each([
  ['for the first time', 0],
  ['after it was cancelled', 1],
])(
  'an app that asks again for a mandate that is being approved %s only hears of its success',
  async (_, cancelled) => {
    const closeIntentData = { Status: 'SUCCESS' };
    const context = { type: 'INTENT_ACTION_RESPONSE', closeIntentData } as const;
    await payer.control.addRule({
      action: 'DEV__FINISH_OPERATION',
      delay: 3 * LATE,
      envelope: { RESPONSE: { actionSuccess: true, actionResponseContext: context } },
    });
    if (cancelled > 0) {
      ask(MANDATE);
      await payer.see('This is a regular payment');
      await cancel();
    }
    await approveMandate('123456');
    ask(MANDATE);
    await payer.see('Approve');
    await cancel();
    await payer.pass(3 * LATE);
    expect(heard().slice(cancelled)).toMatchObject([{ Status: 'SUCCESS' }]);
  },
);

test('an app hears that a mandate was cancelled after a wrong UPI PIN', async () => {
  await approveMandate('000000');
  await payer.see('Wrong UPI PIN');
  await cancel();
  expect(heard()).toMatchObject([{ Status: 'FAILURE' }]);
});

async function approveMandate(pin: string): Promise<void> {
  const approve = bottomButton(button('Approve', action('KVUPI__AUTOPAY_APPROVE_INIT')));
  const envelope = { RESPONSE: page({ pn: 'Mandate', pgid: 'mandate' }, [approve]) };
  await payer.control.addRule({ page: '/upi/mandate', envelope });
  ask(MANDATE);
  await payer.tap('Approve');
  await payer.givePin(pin);
  await payer.pass(1000);
}

async function cancel(): Promise<void> {
  payer.phone.pressBack();
  await payer.tap('Yes');
  await payer.pass(LATE);
}

test('the user sees a late receipt before another app hears of its payment', async () => {
  ask('upi://pay?pa=meera@kavora&am=600');
  await payer.control.addRule({ page: '/txn/details_v3', times: 1, delay: LATE });
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.see(/redirecting/);
  expect(heard()).toEqual([]);

  await payer.pass(LATE);
  expect(heard()).toHaveLength(1);
});

test.each<[string, string, () => Promise<void>]>([
  [
    'a payment',
    'KVUPI__SEND_MONEY',
    async () => {
      ask('upi://pay?pa=meera@kavora&am=600');
      await payer.tap('Pay ₹600');
      await payer.givePin();
    },
  ],
  [
    'an operation without a PIN',
    'DEV__SAMPLE_ANSWER',
    async () => {
      payer.goTo('/dev/answers');
      await payer.tap('Close after a payment');
    },
  ],
])('an app hears nothing of %s for another one', async (_, action, begin) => {
  await payer.control.addRule({ action, times: 1, delay: LATE });
  await begin();
  await payer.pass(1000);
  ask('upi://pay?pa=ravi@kavora&am=77');
  await payer.pass(3 * LATE);
  expect(payer.find('Pay ₹77')).toBeTruthy();
  expect(heard()).toEqual([]);
});

test.each([
  ['whose result counts down', 'meera', /redirecting/],
  ['that still waits for its bank', 'slow', /^Paying /],
])(
  'an app that asks for a mandate hears nothing of a payment for another one %s',
  async (_, payee, sight) => {
    ask(`upi://pay?pa=${payee}@kavora&am=600`);
    await payer.tap('Pay ₹600');
    await payer.givePin();
    await payer.see(sight);
    await payer.control.addRule({ path: '/1/user/state', delay: 2 * LATE, times: 1 });
    ask(MANDATE);
    await payer.pass(4 * LATE);
    await payer.see('This is a regular payment');
    expect(heard()).toEqual([]);
  },
);

test('an app whose mandate couldn’t be shown hears nothing if the user pays for another app', async () => {
  ask('upi://pay?pa=meera@kavora&am=600');
  await payer.see('Pay ₹600');
  await payer.control.addRule({ path: '/1/user/state', status: 500, times: 1 });
  ask(MANDATE);
  await payer.see('Something went wrong');
  payer.phone.pressBack();
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.see('Paid to');
  await payer.pass(LATE);
  expect(heard()).toEqual([]);
});

test('an app hears once of its payment, even if both the first and the repeated call are answered', async () => {
  ask('upi://pay?pa=meera@kavora&am=600');
  await payer.see('Pay ₹600');
  await payer.control.addRule({ action: 'KVUPI__SEND_MONEY', times: 1, delay: 75_000 });
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.pass(61_000);
  await payer.tap('Refresh');
  await payer.pass(30_000);
  expect(heard()).toHaveLength(1);
});

test('an app hears nothing of a payment that only begins to wait for its bank after the app has asked', async () => {
  ask('upi://pay?pa=slow@kavora&am=600');
  await payer.see('Pay ₹600');
  await payer.control.addRule({ action: 'KVUPI__SEND_MONEY', times: 1, delay: LATE });
  await payer.control.addRule({ path: '/1/user/state', delay: 10 * LATE, times: 1 });
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.pass(1000);
  ask(MANDATE);
  await payer.pass(15 * LATE);
  expect(heard()).toEqual([]);
});

test('the user can cancel a mandate although their own payment is declined meanwhile', async () => {
  payer.goTo('/txn/amt?to=B2');
  await payer.type('Amount in rupees', '150');
  await payer.control.addRule({ action: 'KVUPI__SEND_MONEY', times: 1, delay: 3 * LATE });
  await payer.tap('Pay ₹150');
  await payer.givePin('000000');
  await payer.pass(1000);
  ask(MANDATE);
  await payer.see('This is a regular payment');
  await payer.pass(4 * LATE);
  await cancel();
  expect(heard()).toMatchObject([{ Status: 'FAILURE' }]);
});

test.each<[string, string, Rule]>([
  ['its answer', 'meera', faultAt('Pay', '20 s late')],
  ['its bank', 'slow', faultAt('Receipt', '20 s late')],
  ['its receipt', 'meera', faultAt('Receipt', '20 s late')],
])(
  'an app that asks again for a payment that waits for %s brings the user back to that, and hears of it once',
  async (_, payee, late) => {
    const url = orderAt(payee);
    await payFor(url, late);
    const waiting = payer.texts();
    ask(url);
    await payer.pass(500);
    expect(payer.texts()).toEqual(waiting);
    payer.goTo(PENDING);
    await payer.see('No requests');
    ask(url);
    await payer.pass(500);
    expect(payer.find('No requests')).toBeUndefined();
    await payer.see('Paid to');
    await payer.pass(5 * LATE);
    expect(heard()).toEqual([{ Status: 'SUCCESS' }]);
  },
);

test.each<[string, Rule, Sight, () => unknown]>([
  ['was left', faultAt('Receipt', '20 s late'), 'waiting', () => payer.phone.pressBack()],
  ['got no answer', faultAt('Pay', 'Always lost'), 'Payment pending', () => undefined],
])('an app can ask again for a payment whose page %s', async (_, fault, sight, leave) => {
  const url = orderAt('slow');
  await payFor(url, fault);
  await payer.comesTo(sight);
  leave();
  ask(url);
  await payer.see('Pay ₹600');
});

test('an app that asks again hears of its payment, although another one has asked in between', async () => {
  const url = orderAt('slow');
  await payFor(url, faultAt('Receipt', '20 s late'));
  await payer.control.addRule({ path: '/1/user/state', delay: LATE, times: 1 });
  ask(MANDATE);
  await payer.pass(500);
  ask(url);
  await payer.see('Paid to');
  await payer.pass(5 * LATE);
  expect(heard()).toEqual([{ Status: 'SUCCESS' }]);
});

test('the payment doesn’t open again while its result counts down, but it does afterwards', async () => {
  const url = orderAt('meera');
  ask(url);
  await payer.tap('Pay ₹600');
  await payer.givePin();
  await payer.see(/redirecting/);
  ask(url);
  await payer.pass(500);
  expect(payer.find('Pay ₹600')).toBeUndefined();
  await payer.pass(LATE);
  expect(heard()).toEqual([{ Status: 'SUCCESS' }]);
  ask(url);
  await payer.see('Pay ₹600');
});

test('an app that asks again after it has heard of its payment brings the user to the receipt, and nothing can be cancelled', async () => {
  const url = orderAt('meera');
  await payFor(url, faultAt('Pay', '20 s late'));
  payer.goTo(PENDING);
  await payer.pass(5 * LATE);
  expect(heard()).toEqual([{ Status: 'SUCCESS' }]);
  ask(url);
  await payer.see('Paid to');
  payer.phone.pressBack();
  await payer.comesTo('home');
  payer.phone.pressBack();
  await payer.see('Exit?');
  expect(heard()).toHaveLength(1);
});
