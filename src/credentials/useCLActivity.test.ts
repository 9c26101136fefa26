import { waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import type { RiloUpiCallback } from '@/native/contracts/npciLibrary';
import { phone } from '@/native/simulated/phone';
import type { CredDetails } from '@/network/wire/npci';
import { launchCLActivity } from './useCLActivity';
import type { CaptureListener } from './whatFollows';

const request: CredDetails = {
  credType: ['pay'],
  txnId: ['T1'],
  mobileNumber: '9',
  payerAddr: 'a@k',
  payeeAddr: 'b@k',
  token: 'secret-token',
  npciKey: 'secret-key',
};
const ids = { txnId: '["T1"]', transactionType: '["pay"]' };
const block = 'secret-block';

let posted: string[];
beforeEach(async () => {
  await phone.reset();
  posted = [];
  globalThis.fetch = async (_, init) => {
    const body = JSON.parse(init?.body as string) as { actionRequestContext: { type: string } };
    posted.push(body.actionRequestContext.type);
    return Response.json({});
  };
});
afterEach(() => expect(JSON.stringify([phone.events, phone.callLog])).not.toContain('secret'));

const isScreenActive = () => store.getState().CLStore.isCLScreenActive;

/** The library is silent but for what the test has it report. */
const report = (type: string, fields: Partial<RiloUpiCallback> = {}) =>
  phone.raise('RiloUpiHandlerModule', 'RILO_UPI_CALLBACK', {
    callbackType: `RILO_UPI_${type}_CALLBACK`,
    ...fields,
  });
const silence = () => phone.answer('RiloUpiHandlerModule', 'getCredentialInSameTask', undefined);

function listener() {
  const heard: unknown[][] = [];
  const hear =
    (name: string) =>
    (...args: unknown[]) =>
      void heard.push([name, ...args]);
  const callbacks: CaptureListener = {
    onCredential: hear('credential'),
    onError: hear('error'),
    onFailure: hear('failure'),
    onLiteError: hear('lite'),
    onAction: hear('action'),
  };
  return { heard, callbacks };
}

async function launch({ view = {}, type = 'PAY', ...more }: { view?: object; type?: string } = {}) {
  silence();
  const { heard, callbacks } = listener();
  await launchCLActivity(view, { ...request, ...more }, { type }, callbacks);
  return heard;
}

/** The details tell what the reason says, and which payment it was. */
const failure = (details: object) => ['failure', expect.any(String), { ...ids, ...details }];
const error = 'BAD_KEY';
const clErrorMessage = error;
const left = 'USER_ABORTED';

type Outcome = [
  type: string,
  fields: Partial<RiloUpiCallback>,
  heard: unknown[][],
  remains: 'nothing' | 'a call for a token' | 'the page',
];

test.each<Outcome>([
  ['CREDENTIAL', { credentialResultData: block }, [['credential', block]], 'nothing'],
  ['CREDENTIAL', { error: left }, [failure({ clErrorMessage: left })], 'nothing'],
  [
    'CREDENTIAL',
    { error, credentialResultData: block },
    [['error', error], failure({ clErrorMessage })],
    'a call for a token',
  ],
  ['CREDENTIAL', {}, [failure({})], 'nothing'],
  [
    'ERROR',
    { error, credentialResultCode: '7' },
    [['error', error], failure({ clErrorMessage, clResultCode: '7' })],
    'a call for a token',
  ],
  ['ERROR', { error: 'User has cancelled the transaction.' }, [failure({})], 'nothing'],
  ['LITE_ERROR', { error: 'SYNC_REQUIRED' }, [['lite', 'SYNC_REQUIRED']], 'the page'],
  ['LITE_ERROR', {}, [failure({ upiLiteCallback: expect.any(String) })], 'nothing'],
  ['SMS', { credentialResultData: block }, [failure({})], 'nothing'],
  [
    'LIFECYCLE',
    { lifecycleState: 'destroyed' },
    [['failure', 'LIFECYCLE_DESTROYED', { ...ids, lifecycleState: 'destroyed' }]],
    'nothing',
  ],
])('%s %j ends the capture once', async (type, fields, expected, remains) => {
  const heard = await launch();
  report('CL_ARGS');
  report('LIFECYCLE', { lifecycleState: 'created' });
  report('ACTION', { action: 'TRIGGER_OTP', credentialResultCode: '2' });
  expect(isScreenActive()).toBe(true);
  expect(heard.splice(0)).toEqual([['action', 'TRIGGER_OTP', '2']]);

  report(type, fields);
  report('LIFECYCLE', { lifecycleState: 'destroyed' });
  report('CREDENTIAL', { credentialResultData: block });
  const isRecovered = remains === 'a call for a token';
  const calls = isRecovered ? ['KVUPI__CLIENT_GENERATE_NPCI_TOKEN'] : [];
  await waitFor(() => expect(posted).toEqual(calls));
  expect(heard).toMatchObject(expected);
  expect(isScreenActive()).toBe(remains === 'the page');
});
