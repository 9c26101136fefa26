import { useEffect, useState } from 'react';
import { PayerAccountRepository } from '@/accounts/PayerAccountRepository';
import { dataSyncRequestHandler } from '@/accounts/PayerAccountsDataStore';
import { useActionHandler } from '@/actions/useActionHandler';
import { database, type DatabaseQuery } from '@/db/database';
import { dataSyncRequestAction } from '@/history/ledgerRequests';
import { unawaited } from '@/platform/async';
import { StoreLine, StoreSection } from './StoreSection';

/** The accounts as the next start will find them, each with the state of its bank. */
export function AccountsSection() {
  const { handler } = useActionHandler();
  const [accounts, setAccounts] = useState<string[]>([]);
  useEffect(() => database.liveQuery(readAccounts, setAccounts, () => setAccounts([])), []);

  const sync = async () => {
    const types = ['KVUPI__PAYER_ACCOUNT_STATIC', 'KVUPI__PAYER_ACCOUNT_DYNAMIC'] as const;
    await handler(dataSyncRequestAction, undefined, await dataSyncRequestHandler(types, true));
  };

  return (
    <StoreSection title="Accounts" buttons={{ Sync: () => unawaited(sync) }}>
      {accounts.length === 0 && <StoreLine>None</StoreLine>}
      {accounts.map((account) => (
        <StoreLine key={account}>{account}</StoreLine>
      ))}
    </StoreSection>
  );
}

const readAccounts: DatabaseQuery<string[]> = async (db) => {
  const { STATIC, DYNAMIC } = PayerAccountRepository;
  const states = new Map(
    (await DYNAMIC.readAll(db)).map((account) => [account.bankAccountUniqueId, account.bankStatus]),
  );
  return (await STATIC.readAll(db)).map(
    ({ bankAccountUniqueId, bankName, maskedAccountNumber }) =>
      `${bankName} ${maskedAccountNumber}, ${states.get(bankAccountUniqueId) ?? 'state unknown'}`,
  );
};
