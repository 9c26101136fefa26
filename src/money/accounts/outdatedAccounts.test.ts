/*
 * Plays two races between the clearing of stored bank accounts and answers that are still under
 * way. A scripted server holds an answer back until the test resolves a promise, so that the
 * clearing or another answer falls in between. The tests then read the static and dynamic stores
 * to see which accounts got through.
 */
import { waitFor } from '@testing-library/react-native';
import '@/app/features';
import '@/app/store';
import { phone } from '@/native/simulated/phone';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import { askBackend } from '@/serverPages/actions/askBackend';
import { createPageFetch } from '@/serverPages/pages/fetch/createPageFetch';
import { serveScripts } from '@/testing/testServers';
import { PayerAccountsDataStore } from './PayerAccountsDataStore';

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

const server = serveScripts();
beforeEach(() => phone.reset());

const account = { bankAccountUniqueId: 'B1', digest: 'a', dataSyncStatus: true };
const body = {
  RESPONSE: {
    actionSuccess: true,
    slots: [{}],
    dataSyncResponses: ['STATIC', 'DYNAMIC'].map((half) => ({
      type: `KVUPI__PAYER_ACCOUNT_${half}`,
      bankAccounts: [account],
    })),
  },
};

/** Each of these resolves once its answer has been received. */
const waysToAsk = {
  'a page': async () => {
    const page = createPageFetch();
    page.fetch('/upi/accounts', { refreshType: 'HARD_REFRESH' });
    await waitFor(() => expect(page.getState().lastAnswer).toBeDefined());
  },
  'an answer': () => askBackend({ type: 'LINK' }, undefined, []),
};

test.each(['a page', 'an answer'] as const)(
  '%s that was requested before the accounts were cleared doesn’t bring them back',
  async (way) => {
    const { promise: after, resolve: answer } = Promise.withResolvers<void>();
    server.script([{ body, after }, { body }]);
    const early = waysToAsk[way]();
    // The request has to be under way before the clearing, because only calls that are running at
    // that moment have their accounts dropped.
    await waitFor(() => expect(server.requests).toHaveLength(1));
    await makeUpcall('clearPayerAccounts', 'STATIC');
    answer();
    await early;
    // Only the static half was cleared, so the dynamic account of the same answer is still stored.
    // Its arrival also shows that the answer has been processed, which gives the next check its
    // meaning.
    await waitFor(async () =>
      expect(await PayerAccountsDataStore.readDynamicPayerAccounts()).toHaveLength(1),
    );
    expect(await PayerAccountsDataStore.readStaticPayerAccounts()).toBeUndefined();

    // A call that is sent after the clearing starts with no cleared stores, so its static accounts
    // are kept.
    await waysToAsk[way]();
    await waitFor(async () =>
      expect(await PayerAccountsDataStore.readStaticPayerAccounts()).toHaveLength(1),
    );
  },
);

test('an account that a page brings back during its removal is gone when the removal has ended', async () => {
  const { promise: after, resolve: endRemoval } = Promise.withResolvers<void>();
  const fresh = { ...account, bankAccountUniqueId: 'B2' };
  const type = 'KVUPI__PAYER_ACCOUNT_STATIC';
  const dataSyncResponses = [{ type, bankAccounts: [fresh] }];
  server.script([
    { body: { RESPONSE: { actionSuccess: true, dataSyncResponses } }, after },
    { body },
  ]);
  const removal = askBackend({ type: 'KVUPI__BANK_ACCOUNT_REMOVE' }, undefined, []);
  await waitFor(() => expect(server.requests).toHaveLength(1));
  await waysToAsk['a page']();
  const ids = async () =>
    (await PayerAccountsDataStore.readStaticPayerAccounts())?.map((a) => a.bankAccountUniqueId);
  // The page was asked for after the removal began, so its B1 is stored for the time being.
  await waitFor(async () => expect(await ids()).toEqual(['B1']));
  endRemoval();
  await removal;
  await waitFor(async () => expect(await ids()).toEqual(['B2']));
  // The page had brought a dynamic B1 as well. The end of the removal clears that too, and the
  // removal's own answer has only static data to put back.
  expect(await PayerAccountsDataStore.readDynamicPayerAccounts()).toBeUndefined();
});
