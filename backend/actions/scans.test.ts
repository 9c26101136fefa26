import type { ActionResponse } from '@/network/wire/answer';
import type { ActionCall, ActionSource } from '../answers/sources';
import { createState } from '../BackendState';
import type { User } from '../session/users';
import { readScan } from './scans';

type Answer = (call: Pick<ActionCall, 'params' | 'state'> & { user: User }) => ActionResponse;

const { answer } = readScan as ActionSource & { answer: Answer };

const opened = (url: string) => ({ action: { type: 'NAVIGATION', url } });

test.each([
  ['upi://mandate?pa=music@kavora', opened('/upi/mandate')],
  ['zeni://mandate?pa=music@kavora', opened('/upi/mandate')],
  ['upi://pay?pn=Shop&pa=shop@kavora', opened('/txn/amt?pa=shop%40kavora')],
  [
    '00020101021126440010A0000005240119shop.acme@okbizaxis020310052045413530335654035005802IN',
    opened('/txn/amt?pa=shop.acme%40okbizaxis'),
  ],
  ['upi://pay?am=5', { type: 'TOAST_MESSAGE' }],
  ['upi://pay?pa=shop@kavora%26to=B1', { type: 'TOAST_MESSAGE' }],
  // The "о" is Cyrillic.
  ['upi://pay?pa=gr%D0%BEcer@kavora', { type: 'TOAST_MESSAGE' }],
  ['https://example.com', { type: 'TOAST_MESSAGE' }],
])('a scan of %s is answered with %j', (qrScannedData, actionResponseContext) => {
  const params = { type: 'KVUPI__QR_SCAN_AND_PAY', qrScannedData };
  const state = createState();
  expect(answer({ params, state, user: state.users[0]! })).toMatchObject({ actionResponseContext });
});
