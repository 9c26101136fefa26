/*
 * Runs the hook against the real store while the phone book changes and the ledger answers late,
 * out of order or not at all. The steps build on each other: first the server's cards are
 * suggested, then a person whom the user paid, then that person under new names. The test holds
 * back each answer of the ledger, so it decides when one arrives.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import type { Transaction } from '@/db/tables';
import { phone } from '@/native/simulated/phone';
import type { SearchDataProvider } from '@/network/wire/search';
import { updateContacts, updateFetchContactVpaState } from '@/people/contacts/ContactsSlice';
import { MobileToVpaDataStore } from '@/people/payees/MobileToVpaDataStore';
import { remoteValue, updateConfigStore } from '@/platform/remoteConfig/RemoteConfigSlice';
import { upcalls } from '@/platform/upcalls/upcalls';
import { useSendMoneyContactProvider } from './sendMoneyProvider';

const dataProviders: SearchDataProvider[] = [
  {
    type: 'CLIENT_CONTACT_PREFETCHED',
    searchValues: [
      { type: 'KVUPI__SELF_PAY', title: { value: { text: 'Self pay' } } },
      { title: { value: { text: 'Naina' } } },
    ],
  },
];
const params = {
  dataProviders,
  hasPermission: true,
  hasCheckedForPermission: true,
  isFetchingContacts: false,
};
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;

/** The queries for the payments with Meera, which the test answers. */
const reads: PromiseWithResolvers<Transaction[]>[] = [];
// Each query is kept unanswered in the order in which it was made, so `reads[0]` belongs to the
// oldest.
upcalls.register('getTransactionByVpaORMobileNumber', () => {
  const read = Promise.withResolvers<Transaction[]>();
  reads.push(read);
  return read.promise;
});
const paid = (amount: number): Transaction[] => [{ amount, epochTimestamp: 1 }];
/**
 * The number stays the same in each call and only the name differs, so it is the same person who
 * gets renamed.
 */
const phoneBook = (name: string) =>
  act(
    async () => void store.dispatch(updateContacts([{ id: '1', name, number: '+91 98765 00002' }])),
  );

test('recent payees have their phone book names, and late answers are ignored', async () => {
  await phone.reset();
  const transaction_ledger_config = remoteValue('{"enableP2PLedger":true}');
  store.dispatch(updateConfigStore({ transaction_ledger_config }));
  store.dispatch(updateFetchContactVpaState(true));
  const { result } = await renderHook(() => useSendMoneyContactProvider(params), { wrapper });
  const suggested = () =>
    result.current.sections[0]?.data.map(({ name, latestTransaction }) =>
      [name, latestTransaction?.amount].filter(Boolean).join(' '),
    );
  const settle = (change: () => unknown) => act(async () => void change());
  // Without contacts there are no suggestions, although the page has sent two cards.
  expect(result.current.sections).toEqual([]);

  await phoneBook('Meera');
  expect(suggested()).toEqual(['Self pay', 'Naina']);

  const answer = { type: 'KVUPI__PHONE_TO_VPA', digest: 'd', softTTL: 0, hardTTL: 0 } as const;
  // This makes Meera a person whom the user has paid. The hook does not subscribe to these people,
  // so the next change of the phone book is what brings her into the list, in place of Naina.
  await MobileToVpaDataStore.writeVpaForMobile(
    {
      ...answer,
      dataSyncStatus: true,
      hasDataChanged: true,
      mobile: '9876500002',
      vpa: 'meera@kavora',
    },
    1,
    true,
  );
  await phoneBook('Meera Iyer');
  expect(suggested()).toEqual(['Self pay', 'Meera Iyer']);
  // The new name must also reach the store, and not only the list on the screen.
  const { suggestedContacts } = store.getState().RecentPayees;
  expect([...(suggestedContacts?.values() ?? [])]).toMatchObject([{ name: 'Meera Iyer' }]);

  // Renaming her starts a second query while the first is still open. The newer answer of 600
  // comes first, and the older one of 5 must not replace it.
  await phoneBook('Meera I');
  await settle(() => reads[1]?.resolve(paid(600)));
  await settle(() => reads[0]?.resolve(paid(5)));
  expect(suggested()).toEqual(['Self pay', 'Meera I 600']);

  await phoneBook('Meera');
  // After a failed query the new name stays, together with the payment of 600 that was shown
  // before.
  await settle(() => reads[2]?.reject(new Error('locked')));
  expect(suggested()).toEqual(['Self pay', 'Meera 600']);
  // Three renamings made three queries. A fourth would mean that storing the names had started the
  // suggestions again.
  expect(reads).toHaveLength(3);
});
