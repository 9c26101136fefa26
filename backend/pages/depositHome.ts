import type { DropdownFieldValue } from '@/network/wire/form';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { dayOf } from '../builders/day.ts';
import { formSlot, textBox } from '../builders/form.ts';
import { alwaysFetched, page } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { button, buttonSlot, card, cardSlot, iconPicture, titleSlot } from '../builders/widgets.ts';
import {
  depositLimits,
  depositTerms,
  payoutOf,
  titleOfTerm,
  type Deposit,
  type DepositTerm,
} from '../deposits/deposits.ts';
import { payButton } from './payButton.ts';

const bestOf = (terms: readonly DepositTerm[]) => Math.max(...terms.map(({ rate }) => rate));

export const depositHome: PageSource = {
  answer: ({ user, origin }) => {
    user.records.tabVisit = { intent: 'DEPOSIT', time: Date.now() };
    const { deposits } = user.records;
    const total = deposits.reduce((sum, { amount }) => sum + amount, 0);
    const icon = iconPicture(origin, 'upi_accounts/base_bank.png');
    const depositCard = (deposit: Deposit) => {
      const { amount, time } = payoutOf(deposit);
      const title = `${rupees.format(deposit.amount)} at ${deposit.rate}%`;
      return card(title, `Grows to ${rupees.format(amount)} by ${dayOf(time)}`, undefined, {
        icon,
      });
    };
    return page(
      { pn: 'DepositHome', pgid: 'deposit_home' },
      [
        total > 0
          ? titleSlot(`${rupees.format(total)} saved`, `Earns up to ${bestOf(deposits)}% a year`)
          : titleSlot(
              `Earn up to ${bestOf(depositTerms)}% a year`,
              'Your money comes back with interest',
            ),
        cardSlot(
          'deposits',
          total > 0
            ? deposits.map(depositCard)
            : depositTerms.map((term) =>
                card(titleOfTerm(term), `${term.rate}% a year`, undefined, { icon }),
              ),
        ),
        buttonSlot('new', [payButton(user, 'Open a deposit', navigate(NEW_DEPOSIT_PAGE))]),
      ],
      { ...alwaysFetched, pageTitle: 'Fixed deposits' },
    );
  },
};

export const NEW_DEPOSIT_PAGE = '/deposit/new';

/** Asks how much the user wants to deposit, and for how long. */
export const newDeposit: PageSource = {
  answer: () => {
    const { least, most } = depositLimits;
    const options = depositTerms.map((term) => ({
      id: String(term.months),
      title: titleOfTerm(term),
      subtitle: { value: { text: `${term.rate}% a year` } },
      fullWidthPress: true,
    }));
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
