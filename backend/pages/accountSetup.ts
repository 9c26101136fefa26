import type { ActionFieldValue, DateFieldValue } from '@/network/wire/form';
import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { formSlot, submitButton, textBox } from '../builders/form.ts';
import { neverCached, page, slot } from '../builders/page.ts';
import { sheetPage } from '../builders/sheet.ts';
import { foreignWebsite } from '../builders/websites.ts';
import { button, cardSlot, header, iconPicture, richText, titleSlot } from '../builders/widgets.ts';
import { accountOf, onlyDemoPin, savingsAt, titleOf } from './bankAccounts.ts';
import { bankSearch, popularBanks } from './banks.ts';

/**
 * Asks for the card number and expiry date of an account's debit card. The bank wants to know both
 * before it accepts a new UPI PIN.
 */
export const setPin: PageSource = {
  answer: ({ user, origin, requestContext }) => {
    const account = accountOf(user, requestContext);
    const bankAccountUniqueId = account?.lasting.bankAccountUniqueId;
    const card = textBox('cardNumber', 'Last 6 digits of the debit card', {
      inputType: 'MASKED_NUMBER',
      mask: 'XXXX XXXX XX',
      maskLength: 10,
      maskPosition: 'START',
      maxCharacters: 16,
      specialCharIndices: [2],
      mandatory: true,
    });
    const expiry: DateFieldValue = {
      formFieldType: 'DATE',
      name: 'expiry',
      label: 'Valid until',
      dateFormatter: 'MM_YY',
      mandatory: true,
      minValue: `01/${thisMonth.format()}`,
      minValueError: 'This card has expired',
    };
    const bankPage: ActionFieldValue = {
      formFieldType: 'ACTION',
      name: 'bankPage',
      title: richText('Get card details from your bank', { style: { color: '#1D2939' } }),
      next: {
        value: { image: iconPicture(origin, 'app/chevron_right_new_1.png') },
        action: action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', {
          url: `${foreignWebsite(origin)}/set-pin`,
        }),
      },
    };
    const { redirectAction } = requestContext;
    return page({ pn: 'SetUPIPin', pgid: 'set_upi_pin' }, [
      titleSlot('Set a UPI PIN', account && titleOf(account)),
      formSlot('debit-card', [card, expiry, bankPage], {
        submitButton: submitButton({
          button: button(
            'Continue',
            action('KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT', {
              params: { bankAccountUniqueId, redirectAction },
            }),
          ),
        }),
      }),
      onlyDemoPin,
    ]);
  },
};

/** Writes the month as a date field does, such as "12/2026". */
const thisMonth = new Intl.DateTimeFormat('en-GB', {
  month: '2-digit',
  year: 'numeric',
  timeZone: 'Asia/Kolkata',
});

export const selectBank: PageSource = {
  answer: ({ origin, requestContext: { redirectAction } }) =>
    page(
      { pn: 'SelectBank', pgid: 'select_bank' },
      [
        slot('search', bankSearch(origin, { redirectAction })),
        cardSlot('banks', popularBanks(origin, redirectAction), {
          header: header('Popular banks'),
        }),
      ],
      { pageTitle: 'Link a bank account', ...neverCached },
    ),
};

export const LINKED_BANK_PAGE = '/upi/onboard/linked_bank';

/** Asks whether the user wants to link another account at a bank where one is linked already. */
export const linkedBank: PageSource = {
  answer: ({ user, requestContext }) => {
    const { bankName, bankCode } = requestContext;
    const account = savingsAt(user, bankCode, true);
    const linkAnother = action('DEV__LINK_ACCOUNT', {
      params: { ...requestContext, isAnother: true },
    });
    return sheetPage(
      `${String(bankName)} is linked already`,
      `You can use ${account ? titleOf(account) : 'your account'}. Do you have another account there?`,
      'Keep this one',
      button('Link another account', linkAnother),
    );
  },
};
