/*
 * Checks how responses reach their registered writers and how an answer without data is reported.
 * The tests register writers in the shared registry, where they stay for the rest of the file.
 */
import { EventManager } from '@/platform/analytics/EventManager';
import {
  asyncHandleDataSyncResponses,
  dataSyncWriters,
  prepareDataSyncResponseMap,
} from './dataSyncWriters';

const ravi = { type: 'KVUPI__PHONE_TO_VPA', mobile: '9876500001' } as const;
const meera = { type: 'KVUPI__PHONE_TO_VPA', mobile: '9876500002' } as const;
const accounts = { type: 'KVUPI__PAYER_ACCOUNT_STATIC' } as const;
const intent = { type: 'KVUPI__USER_INTENT', recentUserIntent: 'CARD' } as const;

test('each response is passed on with the requests of the app, even if storing another one fails', async () => {
  const keepNumber = jest.fn();
  // The response for this writer comes first in the list, so the calls recorded for the later ones
  // prove that its error doesn't stop them.
  dataSyncWriters.register('KVUPI__PAYER_ACCOUNT_STATIC', () => {
    throw new Error('no such account');
  });
  dataSyncWriters.register('KVUPI__PHONE_TO_VPA', keepNumber);
  const asked = [{ type: 'KVUPI__PHONE_TO_VPA', mobileNumber: '9876500001' } as const];
  await expect(
    asyncHandleDataSyncResponses([accounts, ravi, intent, meera], asked),
  ).rejects.toThrow('no such account');
  expect(keepNumber.mock.calls).toEqual([
    [ravi, asked],
    [meera, asked],
  ]);
  // Two responses share this type, and the later one replaces the earlier one in the map.
  expect(prepareDataSyncResponseMap([ravi, accounts, meera]).get(ravi.type)).toBe(meera);
});

test.each([undefined, []])('an answer with %p in place of data is reported', async (answers) => {
  const report = jest.spyOn(EventManager, 'triggerGenericClientEvent');
  // The type of the first request decides isTxnLedgerCall, which is therefore true below.
  const asked = { type: 'KVUPI__TRANSACTION', from: 'APP', limit: 1, policy: 'FRESH' } as const;
  await asyncHandleDataSyncResponses(answers, [asked]);
  expect(report).toHaveBeenLastCalledWith(
    {
      eventType: 'DATA_SYNC_RESPONSE_FAILED',
      eventName: 'DATA_SYNC_RESPONSE_FAILED',
      params: { locationOfError: 'DATA_STORE_UTIL', isTxnLedgerCall: true },
    },
    ['Relic'],
  );
});
