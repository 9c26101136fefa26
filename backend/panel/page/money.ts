import type { Account, Movement } from '../../ledger/bank.ts';
import { element } from './dom.ts';
import type { Section } from './section.ts';
import { backendView } from './steering.ts';

const ACCOUNTS_IN_SIGHT = 4;
const LAST_MOVEMENTS = 5;

let areAllShown = false;

/** Who has how much, and where money went last. */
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
            `${ownerIn(nameOf(from))} → ${ownerIn(nameOf(to))}`,
            rupees(amount),
          ]),
      ),
      details,
    ];
  },
};

/** All others follow in the bank's own order, and last of all where the first money came from. */
function lastMovedFirst(
  accounts: readonly Account[],
  movements: readonly Movement[],
): readonly Account[] {
  const rank = ({ id }: Account) =>
    id === 'outside' ? -2 : movements.findLastIndex(({ from, to }) => from === id || to === id);
  return accounts.toSorted((one, other) => rank(other) - rank(one));
}

const accountCells = ({ name, balance }: Account) => [name, rupees(balance)];

/** An account of a user is called by the user and the bank. */
const ownerIn = (name: string) => name.replace(/,.*/, '');

const inRupees = new Intl.NumberFormat('en-IN', { style: 'currency', currency: 'INR' });
const rupees = (paise: number) => inRupees.format(paise / 100);

function table(rows: readonly (readonly string[])[]): HTMLElement {
  return element(
    'table',
    { className: 'money' },
    ...rows.map((cells) => element('tr', {}, ...cells.map((cell) => element('td', {}, cell)))),
  );
}
