import { loadAs } from '@/testing/phoneVariants';
import { smsUploadJobs } from './processUserSms';
import type { SmsMetadataResponse, SmsSlot } from './wire/sms';

const upload = { baseUrl: 'https://host/insights/', apiHeaders: { at: 'a' } };

test.each<[string, (number | undefined)[], number[]]>([
  ['are sorted by rank', [2, 0, 1], [1, 2, 0]],
  ['may skip ranks', [1e9, 4, 0], [2, 1, 0]],
  ['replace an earlier slot of the same rank', [0, 1, 0], [2, 1]],
  ['are dropped if their rank is no whole number from 0 on', [-1, 0.5, undefined, 3], [3]],
])('slots %s', (_, ranks, order) => {
  const slots = ranks.map((rank, id): SmsSlot => ({ id, rank }));
  const names = smsUploadJobs({ requestId: 'R', slots }, upload).map(([name]) => name);
  expect(names).toEqual(order.map((id) => `READ_SMS_R_${id}`));
});

test('a job says when to run, what to read and where to send it', () => {
  const slots = [{ id: 's', rank: 0, from: 1, to: '2' }];
  const plan = { requestId: 'R', slots, template: ['body'], encryptionContext: { k: 1 } };
  const [[, ...settings] = []] = smsUploadJobs(plan, upload);
  expect(settings.map((text) => JSON.parse(text) as unknown)).toEqual([
    { NETWORK_TYPE: 'CONNECTED', BATTERY_NOT_LOW: true },
    {
      invalidRegex: '^\\+?[0-9\\s-]+$',
      minDate: 1,
      maxDate: '2',
      projection: ['body'],
      slotId: 's',
      requestId: 'R',
    },
    { ...upload, chunkSize: 1000, encryptionData: { k: 1 } },
  ]);
});

describe('processUserSms', () => {
  /** Stands in for the call to the backend. */
  const fetchPlan = jest.fn<Promise<{ data?: SmsMetadataResponse }>, []>();
  const planOf = (slots: SmsSlot[]) => ({
    data: { smsMetadata: { requestId: 'R', slots, maxChunkSize: 5 } },
  });

  function start(system: 'android' | 'ios', permission: 'granted' | 'denied') {
    return loadAs(system, () => {
      const { processUserSms } = require('./processUserSms') as typeof import('./processUserSms');
      const { phone } =
        require('@/native/simulated/phone') as typeof import('@/native/simulated/phone');
      const { holdStore } = require('@/platform/storeRef') as typeof import('@/platform/storeRef');
      const state = {
        Auth: { SESSION: { at: 'access' } },
        Device: { riloUA: 'agent' },
        CLStore: { clStore: { npciTokenStore: { token: 't', expiry: 1 } } },
      };
      holdStore({ getState: () => state, dispatch: fetchPlan } as never);
      phone.modules.Permissions.change({
        results: { 'android.permission.READ_SMS': permission },
      });
      return { processUserSms, jobs: () => phone.modules.SMSModule.state.uploadJobs };
    });
  }

  test('gives the phone the upload jobs with the user’s headers', async () => {
    const { processUserSms, jobs } = start('android', 'granted');
    fetchPlan.mockResolvedValueOnce(planOf([{ id: 1, rank: 0 }]));
    await processUserSms();
    expect(jobs()).toHaveLength(1);
    expect(JSON.parse(jobs()[0]?.[3] ?? '')).toEqual({
      baseUrl: expect.stringMatching(/[^/]\/api\/kv\/1\/upi\/sms\/v2\/insights\/$/),
      chunkSize: 5,
      apiHeaders: {
        at: 'access',
        'x-user-agent': 'agent',
        'x-npci-token-present': true,
        'x-sims-info': [],
      },
    });
  });

  test.each([{}, { data: {} }, planOf([])])('starts no upload for the plan %j', async (plan) => {
    const { processUserSms, jobs } = start('android', 'granted');
    fetchPlan.mockResolvedValueOnce(plan);
    await processUserSms();
    expect(jobs()).toEqual([]);
  });

  test.each([
    ['android', 'denied'],
    ['ios', 'granted'],
  ] as const)(
    'does not request a plan on %s with the permission %s',
    async (system, permission) => {
      fetchPlan.mockClear();
      await start(system, permission).processUserSms();
      expect(fetchPlan).not.toHaveBeenCalled();
    },
  );
});
