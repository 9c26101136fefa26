/*
 * Builds the two pages for fixed deposits. The first reads the user's deposits and shows what they
 * have saved and what each deposit grows to, or the terms on offer if nothing is saved yet. Its
 * button leads to the second page, a form that asks for an amount and a term and names
 * `DEV__OPEN_DEPOSIT` as the action of its submit button.
 */
import type { DropdownFieldValue } from '@/network/wire/form';
import type { TableWidgetData } from '@/network/wire/list';
import type { Slot } from '@/network/wire/page';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { dayOf } from '../builders/day.ts';
import { formSlot, textBox } from '../builders/form.ts';
import { alwaysFetched, page, slot, widget } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { button, buttonSlot, richText, titleSlot } from '../builders/widgets.ts';
import {
  depositLimits,
  depositTerms,
  payoutOf,
  titleOfTerm,
  type Deposit,
  type DepositTerm,
} from '../deposits/deposits.ts';
import { payButton } from './payButton.ts';

/**
 * Takes deposits as well as terms, since both have a `rate`: rates of 6 and 7 give 7. For an empty
 * list, `Math.max` gives -Infinity, so `depositHome` passes the deposits only if their total is
 * above zero.
 */
const bestOf = (terms: readonly DepositTerm[]) => Math.max(...terms.map(({ rate }) => rate));

export const depositHome: PageSource = {
  answer: ({ user }) => {
    // Building this page also changes the user's records: each answer overwrites the last visit
    // with the current time in milliseconds.
    user.records.tabVisit = { intent: 'DEPOSIT', time: Date.now() };
    const { deposits } = user.records;
    // The total also picks the version of the page. The sum starts at 0, so a user without
    // deposits gets the terms, and the table of deposits has at least one row.
    const total = deposits.reduce((sum, { amount }) => sum + amount, 0);
    return page(
      { pn: 'DepositHome', pgid: 'deposit_home' },
      [
        total > 0
          ? titleSlot(`${rupees.format(total)} saved`, `Earns up to ${bestOf(deposits)}% a year`)
          : titleSlot(
              `Earn up to ${bestOf(depositTerms)}% a year`,
              'Your money comes back with interest',
            ),
        total > 0
          ? table(['Saved', 'Grows to'], deposits.map(growthOf))
          : table(
              ['For', 'Interest'],
              depositTerms.map((term) => [[titleOfTerm(term)], [`${term.rate}% a year`]]),
            ),
        buttonSlot('new', [payButton(user, 'Open a deposit', navigate(NEW_DEPOSIT_PAGE))]),
      ],
      { ...alwaysFetched, pageTitle: 'Fixed deposits' },
    );
  },
};

/** The title of a cell of the table, and a line below it. */
type CellTexts = [title: string, subtitle?: string];

/**
 * Makes one row whose two cells stand in the order of the headers "Saved" and "Grows to". The
 * `amount` taken from `payoutOf` is the payout, while `deposit.amount` is what was paid in, so the
 * two must not be swapped.
 */
function growthOf(deposit: Deposit): CellTexts[] {
  const { amount, time } = payoutOf(deposit);
  return [
    [rupees.format(deposit.amount), `At ${deposit.rate}% a year`],
    [rupees.format(amount), `By ${dayOf(time)}`],
  ];
}

/** A table, because cards would look as if they opened something. */
function table(headers: string[], rows: CellTexts[][]): Slot {
  // Cells belong to headers by position only, so each row needs as many cells as there are
  // headers, in the same order. A cell without a subtitle gets `undefined` there.
  const data: TableWidgetData = {
    tableData: {
      border: true,
      columnsData: { columns: headers.map((header) => ({ header })) },
      rows: rows.map((cells) =>
        cells.map(([title, subtitle]) => ({
          cellType: 'RICH_TEXT',
          value: {
            title: richText(title, {
              style: { fontSize: 16, lineHeight: 24, color: '#1D2939', fontWeight: 'semibold' },
            }),
            subTitle: subtitle
              ? richText(subtitle, { style: { fontSize: 14, lineHeight: 20 } })
              : undefined,
          },
        })),
      ),
    },
  };
  return slot('deposits', widget('TABLE_V4', data));
}

/**
 * `depositHome` uses this constant above its declaration. That works because `answer` runs after
 * the module has loaded; reading it during loading would throw.
 */
export const NEW_DEPOSIT_PAGE = '/deposit/new';

/** Asks how much the user wants to deposit, and for how long. */
export const newDeposit: PageSource = {
  answer: () => {
    const { least, most } = depositLimits;
    // The id is the number of months as text, so a term of 12 months has the id "12".
    const options = depositTerms.map((term) => ({
      id: String(term.months),
      title: titleOfTerm(term),
      subtitle: { value: { text: `${term.rate}% a year` } },
      fullWidthPress: true,
    }));
    // The second term is chosen at first, so the order of `depositTerms` matters here. With fewer
    // than two terms, nothing would be chosen.
    const term: DropdownFieldValue = {
      formFieldType: 'DROPDOWN',
      name: 'months',
      label: 'For how long',
      inputType: 'RADIO',
      displayType: 'INLINE',
      options,
      selectedOption: options[1],
      mandatory: true,
    };
    // The limits of the field and the text below it come from the same two values, so they can't
    // disagree.
    const amount = textBox('amount', 'Amount', {
      formFieldType: 'CURRENCY',
      inputType: 'CURRENCY',
      currencyType: 'RUPEES',
      minAmount: least,
      maxAmount: most,
      subText: `From ${rupees.format(least)} to ${rupees.format(most)}`,
      mandatory: true,
    });
    return page(
      { pn: 'NewDeposit', pgid: 'new_deposit' },
      [
        titleSlot('Open a deposit', 'Choose how much, and for how long'),
        formSlot('deposit', [amount, term], {
          submitButton: { button: button('Continue', action('DEV__OPEN_DEPOSIT')) },
        }),
      ],
      { pageTitle: 'New deposit' },
    );
  },
};
