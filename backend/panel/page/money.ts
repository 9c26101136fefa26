import type { Account, Movement } from '../../ledger/bank.ts';
import { backendView } from './backendClient.ts';
import { element } from './dom.ts';
import type { Section } from './section.ts';

const ACCOUNTS_IN_SIGHT = 4;
const LAST_MOVEMENTS = 5;

let areAllShown = false;

/** The balances of all accounts, and the latest movements of money. */
export const moneySection: Section = {
  title: 'Money',
  shows: () => backendView().ledger,
  draw: () => {
    const { accounts, movements } = backendView().ledger;
    const sorted = lastMovedFirst(accounts, movements);
    const others = sorted.slice(ACCOUNTS_IN_SIGHT);
    const nameOf = (id: string) => accounts.find((account) => account.id === id)?.name ?? id;
    const details = element(
      'details',
      { open: areAllShown, ontoggle: () => (areAllShown = details.open) },
      element('summary', {}, `${others.length} more accounts`),
      table(others.map(accountCells)),
    );
    return [
      table(sorted.slice(0, ACCOUNTS_IN_SIGHT).map(accountCells)),
      table(
        movements
          .slice(-LAST_MOVEMENTS)
          .reverse()
          .map(({ transactionId, from, to, amount }) => [
            transactionId,
            `${ownerName(nameOf(from))} → ${ownerName(nameOf(to))}`,
            rupees(amount),
          ]),
      ),
      details,
    ];
  },
};

/**
 * Sorts the accounts by their latest movement. Accounts without one follow in the bank's order, and
 * the account from which all money first came is the last.
 */
function lastMovedFirst(
  accounts: readonly Account[],
  movements: readonly Movement[],
): readonly Account[] {
  const rank = ({ id }: Account) =>
    id === 'outside' ? -2 : movements.findLastIndex(({ from, to }) => from === id || to === id);
  return accounts.toSorted((one, other) => rank(other) - rank(one));
}

const accountCells = ({ name, balance }: Account) => [name, rupees(balance)];

/** The name of a user's account begins with the user's name and a comma. */
const ownerName = (name: string) => name.replace(/,.*/, '');

const inRupees = new Intl.NumberFormat('en-IN', { style: 'currency', currency: 'INR' });
const rupees = (paise: number) => inRupees.format(paise / 100);

function table(rows: readonly (readonly string[])[]): HTMLElement {
  return element(
    'table',
    { className: 'money' },
    ...rows.map((cells) => element('tr', {}, ...cells.map((cell) => element('td', {}, cell)))),
  );
}
