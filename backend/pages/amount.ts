import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { ValidationRule } from '@/network/wire/form';
import type { PageNudges } from '@/network/wire/page';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import type { AmountWidgetData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { neverCopied, page, slot, widget } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { sheetOf } from '../builders/sheet.ts';
import {
  button,
  card,
  cardSlot,
  header,
  picture,
  richText,
  type Card,
} from '../builders/widgets.ts';
import { acceptedRupees, readPaymentText, type PaymentText } from '../codes/paymentText.ts';
import { visitPayee } from '../dataSync/bankFailure.ts';
import { payeeOf } from '../dataSync/payees.ts';
import { SELECT_BANK_PAGE, titleOf } from './bankAccounts.ts';

export const PAYEE_PAGE = '/txn/amt/v3';

const name = { pn: 'Amount', pgid: 'amount' };

/** Has the user type what a payee gets. */
export function askAmount(
  mode: SendMoneyMode,
  paymentAddress?: string,
  terms?: SendMoneyRequestContext,
): Action {
  const requestContext: SendMoneyRequestContext = {
    type: 'KVUPI__SEND_MONEY',
    mode,
    paymentAddress,
    ...terms,
  };
  return navigate(PAYEE_PAGE, {
    screenType: 'AmountInputV2',
    params: { requestContext: { ...requestContext } },
  });
}

/** The app draws this page itself. What it needs to know of the payee comes beside it. */
export const payeePage: PageSource = {
  answer: ({ user, requestContext }) => {
    const { mode, paymentAddress = '' } = requestContext as SendMoneyRequestContext;
    const payee = payeeOf(mode, paymentAddress);
    visitPayee(user.records, payee);
    return page(name, [], { ...neverCopied, pageNudges: payee ? undefined : notOnUPI });
  },
};

const notOnUPI: PageNudges = {
  BOTTOMSHEET: {
    canDismissBottomSheet: true,
    pageResponse: sheetOf('Not on UPI', 'Nobody can be paid by this number yet.', 'Close'),
  },
};

const NEW_PAYEE = 'new.payee@kavora';

/**
 * To whoever the request context names, else to the address `pa`, or to the user's own account `to`;
 * paid from the account `from`.
 */
export const amount: PageSource = {
  answer: ({ user, origin, query, requestContext }) => {
    const { bankAccounts } = user.records;
    const find = (id: string | null) =>
      bankAccounts.find(({ lasting }) => lasting.bankAccountUniqueId === id);
    const own = find(query.get('to'));
    const payer = find(query.get('from')) ?? bankAccounts.find((account) => account !== own);
    const { mode, paymentAddress = query.get('pa') ?? NEW_PAYEE } =
      requestContext as SendMoneyRequestContext;
    const payee = payeeOf(mode, paymentAddress);
    const terms = readPaymentText(mode, paymentAddress);
    const chooseAccount = `${SELF_PAY_PAGE}?${payeeIn(query) ?? `pa=${NEW_PAYEE}`}`;
    const data: AmountWidgetData = {
      amountInput: {
        formFieldType: 'TEXT_BOX',
        name: 'amount',
        inputType: 'DECIMAL_PAD',
        maxCharacters: 13,
        value: terms?.amount,
        disabled: terms?.amountDisabled,
        validationRuleList: terms && rulesFor(terms),
      },
      noteInput: {
        formFieldType: 'TEXT_BOX',
        name: 'note',
        maxCharacters: 50,
        value: terms?.remarks,
        disabled: terms && (terms.amountDisabled || Boolean(terms.remarks)),
      },
      primaryBankCard: bankCard(
        payer ? titleOf(payer) : 'Link a bank account',
        origin,
        payer
          ? navigate(chooseAccount, { params: { requestContext } })
          : navigate(SELECT_BANK_PAGE),
        {
          next: { value: { image: picture(origin, 'app/chevron_down.png', iconSize) } },
          style: { marginBottom: 0 },
        },
      ),
      payButton: button(
        'Pay',
        action('KVUPI__SEND_MONEY_INIT', {
          params: {
            selectedBankAccountId: payer?.lasting.bankAccountUniqueId,
            paymentAddress: own ? own.lasting.bankAccountUniqueId : paymentAddress,
            mode,
          },
        }),
        {
          buttonSize: 'LARGE',
          buttonColor: '#B5EF85',
          buttonTextColor: '#1D2939',
          disabled: !payer || (!own && !payee),
        },
      ),
    };
    const heading = own
      ? header(titleOf(own))
      : payee
        ? header(payee.name, { subTitleValue: richText(`UPI ID: ${payee.vpa}`) })
        : header('This UPI ID doesn’t exist');
    return page(
      name,
      [slot('amount', widget('UPI_AMOUNT_WIDGET', data, { header: heading }))],
      neverCopied,
    );
  },
};

function rulesFor(terms: PaymentText): ValidationRule[] {
  const { least, most } = acceptedRupees(terms);
  const rule = (operation: ValidationRule['operation'], relation: string, bound: number) => ({
    ruleType: 'FIELD_COMPARE' as const,
    operation,
    compareWithValue: bound,
    errorMessage: `Amount cannot be ${relation} than ${rupees.format(bound)}`,
  });
  return [
    ...(least ? [rule('GREATER_THAN_OR_EQUAL', 'less', least)] : []),
    ...(most < Infinity ? [rule('LESSER_THAN_OR_EQUAL', 'more', most)] : []),
  ];
}

export const SELF_PAY_PAGE = '/txn/paymode/selfpay_v2';

/** The user's own accounts: first whom to pay, and from the amount page which one is to pay. */
export const selfPay: PageSource = {
  answer: ({ user, origin, query, requestContext }) => {
    const payee = payeeIn(query);
    const accounts = user.records.bankAccounts.filter(
      ({ lasting, changing }) =>
        changing.linked &&
        lasting.bankAccountType !== 'CREDIT' &&
        lasting.bankAccountUniqueId !== query.get('to'),
    );
    const cards = accounts.map((account) => {
      const id = account.lasting.bankAccountUniqueId;
      const open = payee
        ? navigate(`/txn/amt?${payee}&from=${id}`, { params: { requestContext } })
        : // This list, at the same path, opens again above the amount page.
          navigate(`/txn/amt?to=${id}`, { params: { mode: 'replace' } });
      return bankCard(titleOf(account), origin, open);
    });
    const name = { pn: 'SelfPay', pgid: 'selfpay' };
    return payee
      ? page(name, [cardSlot('accounts', cards)], { pageTitle: 'Pay from', ...neverCopied })
      : // Home opens it in a sheet, which has no bar for a title.
        page(
          name,
          [cardSlot('accounts', cards, { header: header('Pay to your account') })],
          neverCopied,
        );
  },
};

/** The part of an address that names who is paid. */
function payeeIn(query: URLSearchParams): string | undefined {
  const name = ['to', 'pa'].find((key) => query.has(key));
  return name && `${name}=${encodeURIComponent(query.get(name) ?? '')}`;
}

const iconSize = { width: 24, height: 24 };

function bankCard(title: string, origin: string, open: Action, look?: RichCard): Card {
  const icon = picture(origin, 'upi_accounts/base_bank.png', iconSize);
  return card(title, undefined, open, { icon, ...look });
}
