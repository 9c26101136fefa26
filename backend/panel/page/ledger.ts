/*
 * Draws the rows that change the ledger at the backend and disturb the app's calls for it. A
 * change is posted to the backend, and the text of its answer is kept in `outcome` for the next
 * drawing. The count of payments on the phone arrives separately, through `countStoredPayments`,
 * which the panel has to call repeatedly to keep it current.
 */
import type { Phone } from '../../../src/native/simulated/phone.ts';
import type { Rule } from '../../control/rules.ts';
import type { LedgerChange } from '../../ledger/ledgerChanges.ts';
import { addRule, backendView, CONTROL } from './backendClient.ts';
import { button, choice, element, row } from './dom.ts';

/**
 * The keys are both the captions and the commands sent to the backend, and the values are
 * tooltips. `ledgerRows` splits them by position into 2, 3 and 1, so a new entry may need other
 * slices.
 */
const changes: Record<LedgerChange, string> = {
  'Meera pays ₹250': 'The newest payment',
  'Settle what is pending': 'Pending payments succeed',
  '40 payments': 'The newest ones, to Shop 1 to Shop 40',
  '20,000 payments': 'The oldest ones',
  'One without banks': 'A pending payment that names none until it is settled',
  'As at the start': 'Follow it with a factory reset',
};

const ledgerCalls: Rule = { action: 'SYNC_DATA_REQUEST', asksFor: 'KVUPI__TRANSACTION' };
const callFaults = {
  Fail: { ...ledgerCalls, status: 500 },
  Late: { ...ledgerCalls, delay: 10_000 },
};

/**
 * Undefined until the first count has arrived, which is drawn as '…'.
 */
let storedPayments: number | undefined;
let outcome = '';

export async function countStoredPayments(phone: Phone): Promise<void> {
  storedPayments = await phone.countPayments();
}

/** The state that the ledger rows show. */
export const ledgerShows = () => [backendView().lastUser, storedPayments, outcome];

/** Changes the payments of the user who signed in last, and makes the calls for them fail. */
export function ledgerRows(): HTMLElement[] {
  const { lastUser } = backendView();
  const buttons = Object.entries(changes).map(([change, title]) =>
    button(change, () => void changeLedger(change), title),
  );
  return [
    row('Ledger:', ...buttons.slice(0, 2)),
    row(...buttons.slice(2, 5)),
    row(...buttons.slice(5), element('small', {}, outcome)),
    row(
      element(
        'small',
        {},
        lastUser ? `${lastUser.name}: ${lastUser.payments} payments at the server, ` : '',
        `${storedPayments ?? '…'} on the phone`,
      ),
    ),
    row(
      'Ledger calls:',
      choice('Ledger calls', { Fail: 'Fail', Late: 'Late' }, presentFault(), (fault) =>
        addRule(callFaults[fault]),
      ),
    ),
  ];
}

function presentFault(): keyof typeof callFaults | undefined {
  // `addRule` appends, so the last matching rule is the present one: after Fail and then Late,
  // Late is pressed. A matching rule without a status counts as Late, and with no match neither
  // button is pressed.
  const rule = backendView().rules.findLast(({ asksFor }) => asksFor === ledgerCalls.asksFor);
  return rule && (rule.status ? 'Fail' : 'Late');
}

async function changeLedger(change: string): Promise<void> {
  const answer = await fetch(`${CONTROL}/ledger`, {
    method: 'POST',
    body: JSON.stringify({ change }),
  });
  outcome = await answer.text();
}
