import { createHash } from 'node:crypto';
import { register, update, type Wallet } from '@/native/simulated/npci/wallets';
import type {
  ActionResponse,
  ActionResponseContext,
  ResponseEnvelope,
} from '@/network/wire/answer';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { startDevelopmentBackend } from '@/testing/testServers';

let server: Awaited<ReturnType<typeof startDevelopmentBackend>>;
beforeAll(async () => {
  server = await startDevelopmentBackend();
});
afterAll(() => server.stop());

type Context = ActionResponseContext<'KVUPI__CL_ACTION'>;

/**
 * A signed-in phone. Its `wallet` is what the NPCI library holds, and follows the server's updates.
 */
async function phoneOf(mobileNumber: string, held?: Wallet) {
  let at = '';
  const phone = {
    wallet: held,
    take: (arpc: unknown) => {
      const after = phone.wallet && update(phone.wallet, 'B1', String(arpc));
      expect(after).toBeDefined();
      phone.wallet = after;
    },
    call: async (type: string, params: object = {}) =>
      (await phone.send({ actionRequestContext: { type, ...params } }))
        ?.actionResponseContext as Context,
    /** The user's newest payments, beginning with the latest. */
    payments: async (limit: number) => {
      const actionRequestContext = { type: 'SYNC_DATA_REQUEST' };
      const type = 'KVUPI__TRANSACTION';
      const request = { type, policy: 'FRESH', orderBy: 'DESC', limit, from: 'APP' };
      const answer = await phone.send({ actionRequestContext, dataSyncRequests: [request] });
      const [page] = answer?.dataSyncResponses ?? [];
      return (page as DataSyncResponse<'KVUPI__TRANSACTION'>).txnDetailsData ?? [];
    },
    send: async (body: object) => {
      const { wallet } = phone;
      const response = await fetch(`${server.origin}api/qzt/1/action/view`, {
        method: 'POST',
        headers: {
          at,
          'x-is-upi-lite-bound': String(wallet !== undefined),
          ...(wallet && { 'x-upi-lite-balance': wallet.balance }),
        },
        body: JSON.stringify(body),
      });
      const { SESSION, RESPONSE } = (await response.json()) as ResponseEnvelope<ActionResponse>;
      at = SESSION?.at ?? at;
      const arpc = response.headers.get('arpc');
      if (arpc) {
        phone.take(arpc);
      }
      return RESPONSE;
    },
    /**
     * Sends the credential of a transaction that was started. Without a PIN, it is the wallet's
     * own.
     */
    confirm: ({ clLibraryAction, postExecuteAction }: Context, pin?: string) => {
      const { txnId = [], payerLiteAccNumber } = clLibraryAction?.params?.credDetails ?? {};
      expect(payerLiteAccNumber).toBe(pin ? undefined : 'LRN1');
      const text = pin ? `${txnId[0]} ${pin}` : txnId[0]!;
      const credBlock = createHash('sha256').update(text).digest('hex');
      return phone.call(postExecuteAction?.type ?? '', { ...postExecuteAction?.params, credBlock });
    },
  };
  await phone.call('KVLOGIN__LOGIN', { mobileNumber });
  return phone;
}

/** The balances of these accounts in rupees. */
async function balances(...ids: string[]) {
  const { accounts } = await server.control.ledger();
  return ids.map((id) => (accounts.find((account) => account.id === id)?.balance ?? 0) / 100);
}

const PIN = '123456';
const toMeera = { paymentAddress: 'meera@kavora', selectedBankAccountId: 'B1|LRN1', mode: 'VPA' };

test('a wallet is made and loaded, pays without a PIN, and returns the rest to the bank when it is closed', async () => {
  const phone = await phoneOf('9000000001');
  const ends = () => balances('9000000001/B1', '9000000001/LRN1', 'meera@kavora');
  const [bank = 0, , meera = 0] = await ends();

  const load = await phone.call('KVUPI__UPI_LITE_ADD_MONEY_INIT', { amount: 500 });
  expect(load.type).toBe('CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION');
  phone.wallet = register(undefined, load.clLibraryAction?.params?.xmlPayload ?? '');
  // An empty wallet whose loading was cancelled must not be offered for payments.
  expect(await phone.call('KVUPI__SEND_MONEY_INIT_V2', { ...toMeera, amount: 1 })).toMatchObject({
    toastType: 'ERROR',
  });
  await phone.confirm(load, PIN);
  expect(phone.wallet?.balance).toBe('500');

  const payment = await phone.call('KVUPI__SEND_MONEY_INIT_V2', { ...toMeera, amount: 99.5 });
  expect(payment.type).toBe('KVUPI__CL_ACTION');
  const paid = await phone.confirm(payment);
  // The repeated answer brings another balance update, which the library accepts as well.
  expect(await phone.confirm(payment)).toEqual(paid);
  expect(await ends()).toEqual([bank - 500, 400.5, meera + 99.5]);
  expect(phone.wallet?.balance).toBe('400.5');

  phone.wallet = { ...phone.wallet!, balance: '1' };
  const closing = await phone.call('KVUPI__UPI_LITE_DEREGISTRATION');
  expect(closing.type).toBe('SYNC_LITE_ARPC_AND_CL_ACTION');
  // The app would write the name of a bank as "Hdfc Bank".
  expect(closing.clLibraryAction?.params?.credDetails?.payeeName).toBe('Self pay');
  phone.take(closing.clLibraryAction?.params?.arpc);
  expect(phone.wallet.balance).toBe('400.5');

  for (const _ of ['asked', 'asked again']) {
    const closed = await phone.confirm(closing);
    expect(closed.type).toBe('CLIENT_DEREGISTER_LITE_CL_ACTION');
    phone.take(closed.clLibraryAction?.params?.arpc);
    expect(phone.wallet.balance).toBe('0');
  }
  expect(await ends()).toEqual([bank - 99.5, 0, meera + 99.5]);

  // The history must not take the wallet for the bank account from which it was loaded.
  const wallet = ['zeniUPI Plus', undefined, 'XX0001'];
  const account = ['State Bank of India', '508548', 'XX1001'];
  const sides = (await phone.payments(3)).map((one) => [
    [one.payerBankName, one.payerBankCode, one.payerBankMaskedAccountNumber],
    [one.payeeBankName, one.payeeBankCode, one.payeeBankMaskedAccountNumber],
  ]);
  const meerasAccount = expect.anything() as unknown;
  expect(sides).toEqual([
    [wallet, account],
    [wallet, meerasAccount],
    [account, wallet],
  ]);
});

test('a request for a PIN says what it is for, and which bank it belongs to', async () => {
  await server.control.reset();
  const phone = await phoneOf('9000000001', { balance: '800', sequence: 7, needs: null });
  await phone.call('KVUPI__UPI_LITE_BALANCE_UPDATE');
  for (const [type, note] of [
    ['KVUPI__UPI_LITE_MANUAL_REACTIVATION', 'To reactivate zeniUPI Plus'],
    ['KVUPI__LITE_AUTOLOAD_PAUSE_INIT', 'To pause the auto-load of zeniUPI Plus'],
    ['KVUPI__AUTOPAY_REVOKE', 'To cancel the autopay for music@kavora'],
  ] as const) {
    const { clLibraryAction } = await phone.call(type);
    const payerAccount = 'State Bank of India XX1001';
    expect(clLibraryAction?.params?.credDetails).toMatchObject({ note, payerAccount });
  }
});

test('the server takes over a wallet that only the phone knows, with its balance', async () => {
  await server.control.reset();
  const phone = await phoneOf('9000000001', { balance: '800', sequence: 7, needs: null });
  await phone.call('KVUPI__UPI_LITE_BALANCE_UPDATE');
  expect(await balances('9000000001/LRN1')).toEqual([800]);
  const sync = await phone.call('KVUPI__CLIENT_INIT_SYNC_CL_ACTION', { lrn: 'LRN1' });
  phone.take(sync.action?.params?.arpc);
  expect(phone.wallet?.balance).toBe('800');
});

test('a wallet loads itself when its balance is low, and never holds more than ₹2,000', async () => {
  await server.control.reset();
  const phone = await phoneOf('9000000001');
  const ends = () => balances('9000000001/B1', '9000000001/LRN1');
  const [bank = 0] = await ends();
  const pay = async (amount: number, payee?: object) => {
    const payment = await phone.call('KVUPI__SEND_MONEY_INIT_V2', { ...toMeera, ...payee, amount });
    await phone.confirm(payment);
    return payment;
  };
  const startLoading = (amount: number) => phone.call('KVUPI__UPI_LITE_ADD_MONEY_INIT', { amount });
  const change = async (type: string, params?: object) =>
    phone.confirm(await phone.call(type, params), PIN);

  const load = await phone.call('KVUPI__UPI_LITE_ADD_MONEY_INIT', {
    amount: '1602.00',
    autoLoadEnabled: true,
    triggerAmount: '1,500',
    topUpAmount: '1,000',
  });
  phone.wallet = register(undefined, load.clLibraryAction?.params?.xmlPayload ?? '');
  await phone.confirm(load, PIN);
  await pay(101);
  expect(phone.wallet?.balance).toBe('1501');
  const last = await pay(1);
  expect(phone.wallet?.balance).toBe('2000');
  await phone.confirm(last);
  expect(await ends()).toEqual([bank - 2102, 2000]);

  await change('KVUPI__LITE_AUTOLOAD_PAUSE_INIT');
  await pay(500);
  expect(phone.wallet?.balance).toBe('1500');
  await change('KVUPI__LITE_AUTOLOAD_CANCEL_INIT');
  await change('KVUPI__LITE_AUTOLOAD_UNPAUSE_INIT');
  await pay(100);
  expect(phone.wallet?.balance).toBe('1400');
  const amounts = { autoLoadEnabled: true, triggerAmount: '1,300', topUpAmount: '100' };
  await change('KVUPI__LITE_AUTOLOAD_CREATE_INIT', { requestContext: amounts });
  await pay(100);
  expect(phone.wallet?.balance).toBe('1400');

  const started = [await startLoading(600), await startLoading(600)];
  for (const loading of started) {
    await phone.confirm(loading, PIN);
  }
  // The wallet needs room for a pending payment, too, because that may be sent back.
  await pay(700, { paymentAddress: 'returns@kavora' });
  expect((await startLoading(1)).type).toBe('TOAST_MESSAGE');
  expect(await ends()).toEqual([bank - 2802, 1300]);
  const { accounts } = await server.control.ledger();
  expect(accounts.reduce((sum, { balance }) => sum + balance, 0)).toBe(0);
});

test('a phone that has lost its wallet gets it back with the PIN', async () => {
  await server.control.reset();
  const phone = await phoneOf('9000000001', { balance: '800', sequence: 7, needs: null });
  await phone.call('KVUPI__UPI_LITE_BALANCE_UPDATE');
  phone.wallet = undefined;

  const start = await phone.call('KVUPI__UPI_LITE_MANUAL_REACTIVATION');
  expect(await phone.confirm(start, '654321')).toMatchObject({ toastMessage: 'Wrong UPI PIN' });
  const binding = await phone.confirm(start, PIN);
  expect(binding.type).toBe('CLIENT_BIND_CL_FOR_LITE_REACTIVATION_AND_UPDATE_BALANCE');
  phone.wallet = register(undefined, binding.clLibraryAction?.params?.xmlPayload ?? '');
  await phone.call(binding.postExecuteAction?.type ?? '');
  expect(phone.wallet?.balance).toBe('800');
});
