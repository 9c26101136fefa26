import { createHash, randomUUID } from 'node:crypto';
import type {
  ActionResponse,
  ActionResponseContext,
  ResponseEnvelope,
} from '@/network/wire/answer';
import type { RichCard } from '@/network/wire/card';
import type { PageResponse } from '@/network/wire/page';
import type { SendMoneyMode } from '@/network/wire/payment';
import type { CardSummaryListData } from '@/network/wire/widget';
import { startDevelopmentBackend } from '@/testing/testServers';
import type { ActionSource, PageSource } from '../answers/sources';
import { createState, type BackendState } from '../BackendState';
import { createLedger } from '../ledger/createLedger';
import { ravi } from '../ledger/parties';
import { pageSources } from '../pages/index';
import { runDueTasks } from '../scheduledTasks';
import { createNewUser, type User } from '../session/users';
import { actionSources } from './index';

const blockOf = (id: string, pin = '123456') =>
  createHash('sha256').update(`${id} ${pin}`).digest('hex');

const meera = {
  paymentAddress: 'meera@kavora',
  selectedBankAccountId: 'B1',
  amount: 600,
  mode: 'VPA',
} as const;

const idIn = ({ actionResponseContext: context }: ActionResponse) =>
  (context as ActionResponseContext<'KVUPI__CL_ACTION'>).postExecuteAction?.params
    ?.upiRequestId as string;

describe('payments over the network', () => {
  let server: Awaited<ReturnType<typeof startDevelopmentBackend>>;
  beforeAll(async () => {
    server = await startDevelopmentBackend();
  });
  afterAll(() => server.stop());

  /** A signed-in phone. Each call gets a new request id, unless the test repeats an earlier one. */
  async function phoneOf(mobileNumber: string) {
    let at = '';
    async function call(type: string, params: object, requestId: string = randomUUID()) {
      const response = await fetch(`${server.origin}api/qzt/1/action/view`, {
        method: 'POST',
        headers: { at, 'x-request-id': requestId },
        body: JSON.stringify({ actionRequestContext: { type, ...params } }),
      });
      const answer = (await response.json()) as ResponseEnvelope<ActionResponse>;
      at = answer.SESSION?.at ?? at;
      return answer.RESPONSE ?? {};
    }
    await call('KVLOGIN__LOGIN', { mobileNumber });
    return call;
  }

  test('a payment moves its money once, even if calls are repeated, refused or run at the same time', async () => {
    const asha = await phoneOf('9000000001');
    const kabir = await phoneOf('9000000002');
    const ids = await Promise.all(
      [meera, { ...meera, amount: '70.50' }, { ...meera, amount: 9_000_000 }].map(async (params) =>
        idIn(await asha('KVUPI__SEND_MONEY_INIT_V2', params)),
      ),
    );
    const [first = '', second = '', tooMuch = ''] = ids;
    const pay = (upiRequestId: string, credBlock = blockOf(upiRequestId), requestId?: string) =>
      asha('KVUPI__SEND_MONEY', { upiRequestId, credBlock }, requestId);

    const before = await server.control.ledger();
    const refused = [
      await pay(first, blockOf(first, '654321')),
      await pay(first, blockOf(second)),
      await pay(tooMuch),
      await kabir('KVUPI__SEND_MONEY', { upiRequestId: first, credBlock: blockOf(first) }),
    ];
    expect(await server.control.ledger()).toEqual(before);
    expect(
      refused.map(
        ({ actionResponseContext: context }) =>
          context && (context as { errorCode?: string }).errorCode,
      ),
    ).toEqual(['ZM', 'ZM', 'Z9', undefined]);

    const repeated = randomUUID();
    const answers = await Promise.all([
      pay(first, undefined, repeated),
      pay(second),
      pay(first),
      pay(first, undefined, repeated),
      pay(second, 'another block'),
    ]);
    expect(answers.map(({ actionResponseContext }) => actionResponseContext)).toMatchObject(
      [first, second, first, first, second].map((id) => ({
        action: {
          url: `/txn/details_v3?transactionId=${id}&source=TRANSACTION&sourceContext=TRANSACTION`,
        },
      })),
    );

    const { accounts, movements } = await server.control.ledger();
    const gained = (id: string) => {
      const balanceIn = (all: typeof accounts) => all.find((one) => one.id === id)?.balance ?? NaN;
      return balanceIn(accounts) - balanceIn(before.accounts);
    };
    expect(movements.map(({ transactionId }) => transactionId).sort()).toEqual([first, second]);
    expect([gained('9000000001/B1'), gained('meera@kavora')]).toEqual([-670_50, 670_50]);
    expect(accounts.reduce((sum, { balance }) => sum + balance, 0)).toBe(0);

    await server.control.reset();
    expect(await server.control.ledger()).toEqual(before);
  });
});

describe('a payment', () => {
  let state: BackendState;
  let asha: User;
  beforeEach(() => {
    jest.useFakeTimers();
    state = createState();
    [asha] = state.users as [User];
  });
  afterEach(() => jest.useRealTimers());

  function answerOf(type: string, params: object): ActionResponse {
    const { answer } = actionSources.get(type) as ActionSource & {
      answer: (call: object) => never;
    };
    return answer({ state, user: asha, origin: '', params: { type, ...params } });
  }

  function pageAt(address: string, user = asha, requestContext = {}): PageResponse {
    const [path = '', query] = address.split('?');
    const { answer } = pageSources.get(path) as PageSource & { answer: (visit: object) => never };
    return answer({
      state,
      user,
      origin: '',
      query: new URLSearchParams(query),
      header: () => undefined,
      requestContext,
    });
  }

  /**
   * Pays, and returns the answer to a repeated call, as if the phone had missed the first answer.
   */
  function pay(params: object) {
    const id = idIn(answerOf('KVUPI__SEND_MONEY_INIT_V2', { ...meera, ...params }));
    const sent = { upiRequestId: id, credBlock: blockOf(id) };
    answerOf('KVUPI__SEND_MONEY', sent);
    return { id, context: answerOf('KVUPI__SEND_MONEY', sent).actionResponseContext };
  }

  /** The parameters that the amount page of an order sends. */
  function orderOf(type: string, params: object) {
    const { action } = answerOf(type, params).actionResponseContext ?? {};
    return { ...action?.params?.requestContext, selectedBankAccountId: 'B1' };
  }

  const texts = (page: PageResponse) => JSON.stringify(page);

  test.each<[string, SendMoneyMode, object]>([
    ['meera@kavora', 'VPA', { type: 'DEFAULT_ACTION_RESPONSE' }],
    ['9876500002', 'MOBILE_NUMBER', { type: 'DEFAULT_ACTION_RESPONSE' }],
    ['upi://pay?pa=MEERA@Kavora', 'SCAN', { type: 'DEFAULT_ACTION_RESPONSE' }],
    [
      'upi://pay?pa=meera@kavora&am=600',
      'INTENT',
      { type: 'INTENT_ACTION_RESPONSE', closeIntentData: { Status: 'SUCCESS' } },
    ],
    [
      'upi://pay?paymentInitSource=WEB&pa=grocer@kavora&pa=meera@kavora',
      'INTENT',
      { type: 'DEFAULT_ACTION_RESPONSE' },
    ],
    ['zeni://pay?pa=meera@kavora&usw-pc=KVRA', 'INTENT', { type: 'IN_APP_INTENT_ACTION_RESPONSE' }],
  ])(
    'to %s pays Meera, and its answer depends on who has asked for the payment',
    (paymentAddress, mode, expected) => {
      const { context } = pay({ paymentAddress, mode });
      expect(context).toMatchObject(expected);
      expect(state.bank.find('meera@kavora')?.balance).toBe(10_600_00);
    },
  );

  test.each([
    ['am=350', [350], [349, 351]],
    ['am=1,500.50', [1500.5], [1, 1500]],
    ['am=12,50', [12.5, 1250], []],
    ['am=500&mam=100', [100, 500], [99, 501]],
    ['mam=100', [100, 5000], [99]],
  ])(
    'by a code with %s can be started only with an amount that the code allows',
    (terms, allowed, refused) => {
      const canBegin = (amount: number) => {
        const paymentAddress = `upi://pay?pa=meera@kavora&${terms}`;
        const payment = { ...meera, mode: 'SCAN', paymentAddress, amount };
        return answerOf('KVUPI__SEND_MONEY_INIT_V2', payment).actionSuccess;
      };
      expect([allowed.every(canBegin), refused.some(canBegin)]).toEqual([true, false]);
    },
  );

  test.each([
    ['slow@kavora', 'SUCCESS', -600_00, 'Paid'],
    ['returns@kavora', 'FAILED', 0, 'Not paid'],
  ])(
    'to %s is pending at first, and every receipt then shows how it has ended',
    (paymentAddress, status, change, verb) => {
      const account = asha.records.bankAccounts[0]!.money;
      const { balance } = account;
      const { id, context } = pay({ paymentAddress, mode: 'INTENT' });
      expect(context).toMatchObject({
        type: 'DEFAULT_ACTION_RESPONSE',
        action: { url: `/txn/pending?id=${id}` },
      });
      const receipt = `/txn/details_v3?transactionId=${id}&source=TRANSACTION`;
      runDueTasks(state);
      expect(texts(pageAt(receipt))).toContain('"Paying to"');

      jest.advanceTimersByTime(5000);
      runDueTasks(state);
      expect(asha.records.ledger.find([id])).toMatchObject([{ status }]);
      expect(account.balance - balance).toBe(change);
      for (const page of [receipt, `/txn/details_v2?transactionId=${id}`]) {
        expect(texts(pageAt(page))).toContain(`"${verb} to"`);
      }
    },
  );

  test.each([
    ['P299', 'SUCCESS', -299_00, 'TxnDetailV3'],
    ['P77', 'FAILED', 0, 'TxnDetailV3'],
    ['P88', 'PENDING', -88_00, undefined],
  ])(
    'for the recharge plan %s is made once, however often it is started',
    (plan, status, change, screen) => {
      const account = asha.records.bankAccounts[0]!.money;
      const { balance } = account;
      const recharge = { mobileNumber: '9876500001', operator: 'AIRTEL', rechargePlanId: plan };
      const { action } = answerOf('DEV__RECHARGE', recharge).actionResponseContext ?? {};
      const { requestContext } = action?.params ?? {};
      expect(requestContext).toMatchObject({ payeeName: 'Airtel prepaid', editable: false });

      const order = { ...requestContext, selectedBankAccountId: 'B1' };
      const tooPoor = { ...order, selectedBankAccountId: 'B3' };
      asha.records.bankAccounts[2]!.money.balance = 0;
      expect(pay(tooPoor).context).toMatchObject({
        dataMap: { mode: 'BILLS' },
        primaryCta: 'CHANGE_PAYMENT_METHOD',
      });
      // The server's price counts, whatever amount the phone sends.
      const { id, context } = pay({ ...order, amount: 1 });
      expect(context?.action?.screenType).toBe(screen);
      const receipt = { url: `/txn/details_v3/bills?upiRequestId=${id}&paymentSource=BILLS` };
      expect(answerOf('KVUPI__SEND_MONEY_INIT_V2', order)).toMatchObject({
        actionResponseContext: { action: receipt },
      });

      expect(asha.records.ledger.find([id])).toMatchObject([{ status, paymentSource: 'BILLS' }]);
      expect(account.balance - balance).toBe(change);
      for (const page of ['/txn/details_v3/bills', '/bills/transaction/version2/detail/v1']) {
        const shown = texts(pageAt(`${page}?upiRequestId=${id}`));
        expect(shown).toContain('RECHARGE_DETAILS_WIDGET');
        expect(shown).toContain('98765 00001');
      }
    },
  );

  test.each([
    ['DEV__PAY_CARD_BILL', { bankAccountUniqueId: 'C1' }, '/cards/home', '₹7,200', '₹6,000'],
    [
      'DEV__OPEN_DEPOSIT',
      { formData: { amount: '5000', months: '12' } },
      '/deposit/home',
      '₹35,000',
      '₹40,000',
    ],
    [
      'KVUPI__ACCEPT_COLLECT_REQUEST_PAY',
      { requestId: 'R1' },
      '/txn/pending_requests',
      'Ravi Menon asks for ₹250',
      'No requests',
    ],
  ])(
    'for an order of %s changes the amounts on its page only once',
    (type, params, url, from, to) => {
      asha.records.moneyRequests = [{ id: 'R1', from: ravi, amount: 250, note: 'Tickets' }];
      expect(texts(pageAt(url))).toContain(from);
      const order = orderOf(type, params);
      pay(order);
      answerOf('KVUPI__SEND_MONEY_INIT_V2', order);
      expect(texts(pageAt(url))).toContain(to);
      expect(state.bank.movements()).toHaveLength(1);
    },
  );

  test.each([
    ['DEV__PAY_BILL', { bill: 'B1' }],
    ['DEV__PAY_CARD_BILL', { bankAccountUniqueId: 'C1' }],
    ['KVUPI__ACCEPT_COLLECT_REQUEST_PAY', { requestId: 'R1' }],
  ])('for one of two equal orders of %s makes the other one impossible to pay', (type, params) => {
    asha.records.moneyRequests = [{ id: 'R1', from: ravi, amount: 250, note: 'Tickets' }];
    const [first, second] = [orderOf(type, params), orderOf(type, params)];
    pay(first);
    expect(answerOf('KVUPI__SEND_MONEY_INIT_V2', second)).toMatchObject({
      actionResponseContext: { toastMessage: 'This is not due any more. No money was taken' },
    });
  });

  test('for a request that the user has declined in the meantime takes no money', () => {
    asha.records.moneyRequests = [{ id: 'R1', from: ravi, amount: 250, note: 'Tickets' }];
    const order = orderOf('KVUPI__ACCEPT_COLLECT_REQUEST_PAY', { requestId: 'R1' });
    const id = idIn(answerOf('KVUPI__SEND_MONEY_INIT_V2', order));
    answerOf('KVUPI__DECLINE_COLLECT_REQUEST', { requestId: 'R1' });
    const sent = { upiRequestId: id, credBlock: blockOf(id) };
    expect(answerOf('KVUPI__SEND_MONEY', sent)).toMatchObject({ actionSuccess: false });
    expect(answerOf('KVUPI__SEND_MONEY_INIT_V2', order)).toMatchObject({ actionSuccess: false });
    expect(state.bank.movements()).toEqual([]);
  });

  test('for a credit card bill is refused if the bill has grown, or if the card would pay itself', () => {
    const card = asha.records.bankAccounts.find(({ lasting }) => lasting.accountId === 'L1')!.money;
    const earlier = orderOf('DEV__PAY_CARD_BILL', { bankAccountUniqueId: 'C1' });
    pay({ selectedBankAccountId: 'C1', amount: 100 });
    const order = orderOf('DEV__PAY_CARD_BILL', { bankAccountUniqueId: 'C1' });
    const byItself = { ...order, selectedBankAccountId: 'C1' };
    for (const refused of [earlier, byItself]) {
      expect(answerOf('KVUPI__SEND_MONEY_INIT_V2', refused)).toMatchObject({
        actionSuccess: false,
      });
    }
    pay(order);
    expect(card.balance).toBe(0);
  });

  test('earns a gift, which is paid out once', () => {
    const { id } = pay({ amount: 120 });
    expect(texts(pageAt('/kv_rewards/cashback'))).toContain('For paying Meera Iyer');
    for (let times = 1; times <= 2; times += 1) {
      answerOf('KVREWARDS__INITIATE_REDEMPTION', { paymentId: id });
      expect(texts(pageAt('/kv_rewards/redeemed'))).toContain('You won ₹12');
    }
    expect(state.bank.movements()).toMatchObject([
      { amount: 120_00 },
      { from: 'rewards@kavora', to: '9000000001/B1', amount: 12_00 },
    ]);
  });

  test('is counted as one if it is the only one with cashback', () => {
    const kabir = state.users[1]!;
    kabir.records.ledger.add({ status: 'SUCCESS', rewardsCashback: 5 });
    expect(texts(pageAt('/kv_rewards/cashback', kabir))).toContain('"Earned with 1 payment"');
  });

  test('has a button for the missing step if the user lacks UPI or a bank account', () => {
    const kabir = state.users[1]!;
    const deposits = () => texts(pageAt('/deposit/home', kabir));
    expect(deposits()).toContain('"Activate UPI"');
    kabir.isUPISessionActive = true;
    expect(deposits()).toContain('"Link a bank account"');
    expect(texts(pageAt('/txn/amt?pa=meera@kavora', kabir))).toContain('"Link a bank account"');
  });

  test('can’t be started before UPI is active', () => {
    asha.isUPISessionActive = false;
    expect(answerOf('KVUPI__SEND_MONEY_INIT_V2', meera).actionResponseContext).toMatchObject({
      action: { type: 'ROUTE_SIM_SELECT' },
    });
    for (const page of ['/txn/amt', '/txn/amt/v3', '/upi/my_qr']) {
      expect(texts(pageAt(page))).toContain('"Activate UPI"');
    }
  });

  test('to the user’s own account is offered only if another of their accounts has a UPI PIN', () => {
    const { bankAccounts } = asha.records;
    const withPin = bankAccounts[0]!;
    const withoutPin = bankAccounts.find(({ changing }) => !changing.upiPinSet)!;
    const accounts = () => texts(pageAt('/txn/paymode/selfpay_v2'));
    asha.records.bankAccounts = [withPin];
    expect(accounts()).toContain('Link two bank accounts');
    asha.records.bankAccounts = [withPin, withoutPin];
    expect(accounts()).toContain('Canara Bank');
    expect(accounts()).not.toContain('State Bank');
  });

  test.each(['+44 7911 123456', '+65 9123 4567', '022 2345 6789', '1930'])(
    'for a recharge is impossible if the number is %s',
    (mobileNumber) => {
      const plans = pageAt('/bills/mobile_recharge/plan/v1', asha, { mobileNumber });
      expect(texts(plans)).toContain('This number can’t be recharged');
      const recharge = { mobileNumber, operator: 'AIRTEL', rechargePlanId: 'P299' };
      expect(answerOf('DEV__RECHARGE', recharge).actionSuccess).toBe(false);
    },
  );

  test('puts its payee first among the people whom home suggests, unless that is a business', () => {
    const suggested = () => {
      const slot = pageAt('/homepage').slots?.find(({ elementId }) => elementId === 'payees');
      const { renderableComponents = [] } = slot!.widget!.data as CardSummaryListData;
      return renderableComponents.map(({ value }) => (value as RichCard).title?.value?.text);
    };
    asha.records.ledger = createLedger(state.bank);
    expect(suggested()).toEqual(['Self pay', 'A contact']);
    for (const paymentAddress of ['priya@kavora', 'meera@kavora', 'priya@kavora', 'cafe@kavora']) {
      pay({ paymentAddress });
    }
    pay(orderOf('DEV__OPEN_DEPOSIT', { formData: { amount: '1000', months: '12' } }));
    expect(suggested()).toEqual(['Self pay', 'Priya', 'Meera Iyer']);
  });

  test('has the same colour at home as its payee, which only the initial decides', () => {
    asha.records.moneyRequests = [{ id: 'R1', from: ravi, amount: 250, note: 'Tickets' }];
    const home = texts(pageAt('/homepage'));
    const avatars = Array.from(home.matchAll(/"charToShow":"(.*?)"/g), ([, text]) => text);
    expect(avatars).toEqual(['R', 'M', 'R', 'L', 'M', 'R', 'R']);
  });

  test('adds its payee to the contacts whom the user has paid recently', () => {
    const kabir = state.users[1]!;
    const contacts = () => texts(pageAt('/txn/contacts', kabir));
    expect(contacts()).not.toContain('Meera');
    kabir.records.ledger.add({
      ...asha.records.ledger.list().find(({ payeeName }) => payeeName === 'Meera Iyer')!,
    });
    expect(contacts()).toContain('Meera');
    expect(texts(pageAt('/bills/mobile_recharge/contacts', kabir))).not.toContain('Meera');
  });

  test('to another user is a debit for one and a credit for the other, under the same id', () => {
    const kabir = state.users[1]!;
    const toKabir = { paymentAddress: '9000000002', mode: 'CONTACT' };
    // Without a bank account, he can't get any money.
    const refused = answerOf('KVUPI__SEND_MONEY_INIT_V2', { ...meera, ...toKabir });
    expect(refused.actionResponseContext).toMatchObject({ type: 'TOAST_MESSAGE' });
    kabir.records.bankAccounts = createNewUser(state.bank, '9000000002').records.bankAccounts;
    const { id } = pay(toKabir);
    const sent = asha.records.ledger.find([id]);
    expect(sent).toMatchObject([{ entryType: 'DEBIT', amount: 600 }]);
    expect(kabir.records.ledger.list()).toMatchObject([
      { transactionId: sent[0]?.transactionId, entryType: 'CREDIT' },
    ]);
    const address = `/txn/details_v3?transactionId=${id}&source=HISTORY`;
    expect(texts(pageAt(address, kabir))).toContain('"Received from"');
  });

  test('to the user’s own account shows only a message when it is declined', () => {
    const own = { paymentAddress: 'B2', mode: undefined, amount: 9_000_000 };
    expect(pay(own).context).toMatchObject({ type: 'TOAST_MESSAGE' });
  });

  test('by credit card adds to what is owed, up to its limit', () => {
    const card = asha.records.bankAccounts.find(({ lasting }) => lasting.accountId === 'L1')!.money;
    const owed = -card.balance;
    pay({ selectedBankAccountId: 'C1' });
    pay({ selectedBankAccountId: 'C1', amount: 100_000 });
    expect(-card.balance - owed).toBe(600_00);
  });
});
