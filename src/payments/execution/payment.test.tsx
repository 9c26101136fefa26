import { act } from '@testing-library/react-native';
import { nativeModule } from '@/native/nativeModule';
import { phone } from '@/native/simulated/phone';
import { push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ResponsePageType } from '@/network/wire/answer';
import { storeNPCIToken } from '@/npci/storedCredentials';
import { launchApp, openPages, settle } from '@/testing/launchApp';
import { paymentCases } from '../paymentCases';

type CallStep = 'Start' | 'Pay' | 'Receipt';

/** What meets the calls of a step; the last one again and again. */
type Fault = 'works' | '500' | 'done, then 500' | 'lost' | Promise<unknown>;

/** The fields of a call that the server reads. */
interface Sent {
  actionRequestContext?: Record<string, string>;
  pageUri?: string;
}

let faults: Partial<Record<CallStep, Fault[]>>;
let calls: { step: CallStep; body: Sent; requestId: string | null }[];
/** The transactions that have taken money. */
let paid: Set<string>;
let answerToPayment: () => object;

const receiptOf = (id: string): Action => ({
  type: 'NAVIGATION',
  url: `/txn/details_v3?transactionId=${id}&source=TRANSACTION`,
  params: { transactionstatus: 'SUCCESS' },
});
const led = (type: ResponsePageType, context: object) => ({
  actionSuccess: true,
  actionResponseContext: { type, ...context },
});

const server: Record<CallStep, (body: Sent) => object> = {
  Start: ({ actionRequestContext: { paymentAddress } = {} }) =>
    led('KVUPI__CL_ACTION', {
      clLibraryAction: {
        params: {
          credDetails: {
            credType: ['pay'],
            txnId: [`KV-${paymentAddress}`],
            mobileNumber: '9',
            payerAddr: 'asha@kavora',
            payeeAddr: paymentAddress,
            payeeName: 'MEERA IYER',
            txnAmount: '600.00',
            mPinLength: '6',
            txnTimestamp: '',
          },
        },
      },
      postExecuteAction: {
        type: 'KVUPI__SEND_MONEY',
        params: { upiRequestId: `KV-${paymentAddress}` },
      },
    }),
  Pay: ({ actionRequestContext: { upiRequestId = '' } = {} }) => {
    paid.add(upiRequestId);
    return answerToPayment();
  },
  Receipt: ({ pageUri }) => ({
    pageData: {
      pageTTL: 60_000,
      hardTTL: 60_000,
      pageNudges: { AUDIO: { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' } },
    },
    slots: [{ elementId: pageUri }],
  }),
};

function stepOf({ actionRequestContext, pageUri }: Sent): CallStep | undefined {
  if (pageUri?.startsWith('/txn/details_v3')) {
    return 'Receipt';
  }
  const type = actionRequestContext?.type;
  return type === 'KVUPI__SEND_MONEY'
    ? 'Pay'
    : type?.startsWith('KVUPI__SEND_MONEY_INIT')
      ? 'Start'
      : undefined;
}

async function meet(_: unknown, init?: RequestInit): Promise<Response> {
  const body = JSON.parse((init?.body as string | undefined) ?? '{}') as Sent;
  const step = stepOf(body);
  if (!step) {
    return Response.json({ RESPONSE: { actionSuccess: true, slots: [{ elementId: 'a' }] } });
  }
  calls.push({ step, body, requestId: new Headers(init?.headers).get('x-request-id') });
  const [fault = 'works', ...later] = faults[step] ?? [];
  if (later.length > 0) {
    faults[step] = later;
  }
  if (fault === '500') {
    return new Response('', { status: 500 });
  }
  const RESPONSE = server[step](body);
  await (typeof fault === 'object' ? fault : undefined);
  if (fault === 'lost') {
    throw new TypeError('Network request failed');
  }
  return fault === 'works' || typeof fault === 'object'
    ? Response.json({ RESPONSE })
    : new Response('', { status: 500 });
}

let close: () => Promise<void>;
beforeEach(async () => {
  await phone.reset();
  faults = {};
  calls = [];
  paid = new Set();
  answerToPayment = () => led('DEFAULT_ACTION_RESPONSE', { action: receiptOf('KV1') });
  close = await launchApp('ACTIVE');
  globalThis.fetch = meet as typeof fetch;
  const library = nativeModule('RiloUpiHandlerModule');
  const challenge = await library.getChallenge('initial');
  const token = `token-${challenge?.clChallenge}`;
  await library.registerApp('9', token);
  await storeNPCIToken(token, Date.now() + 60_000);
  await act(async () => push(Routes.AmountInputV2, { url: '/txn/amt/v3' }));
  await settle();
});
afterEach(() => close());

const pay = async (paymentAddress = 'meera@kavora') => {
  await act(async () =>
    paymentCases.KVUPI__SEND_MONEY_INIT_V2({
      action: {
        type: 'KVUPI__SEND_MONEY_INIT_V2',
        params: { paymentAddress, selectedBankAccountId: 'B1', amount: 600 },
      },
      view: {} as never,
    }),
  );
  await settle();
};
const pinPage = () => phone.modules.RiloUpiHandlerModule.state.pinPage;
const submit = async () => {
  await act(async () => pinPage()?.submit(['123456']));
  await settle();
};
const steps = () => calls.map(({ step }) => step);

const receipt = ['bottomTab/UPI', receiptOf('KV1').url];

test('a payment', async () => {
  await pay();
  await submit();
  expect(openPages()).toEqual(receipt);
  expect(steps()).toEqual(['Start', 'Pay', 'Receipt']);
});
