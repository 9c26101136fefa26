import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { ValidationRule } from '@/network/wire/form';
import type { SendMoneyRequestContext } from '@/network/wire/payment';
import type { AmountWidgetData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { neverCached, page, slot, widget } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import {
  button,
  buttonSlot,
  card,
  cardSlot,
  header,
  iconPicture,
  richText,
  titleSlot,
  type Card,
} from '../builders/widgets.ts';
import { acceptedRupees, readPaymentText, type PaymentText } from '../codes/paymentText.ts';
import { payeeOf } from '../dataSync/payees.ts';
import type { BankAccount } from '../dataSync/userRecords.ts';
import { canReceive } from '../ledger/pay.ts';
import type { User } from '../session/users.ts';
import { notOnUPI, notReady } from './amount.ts';
import { accountOf, ACCOUNTS_PAGE, titleOf } from './bankAccounts.ts';
import { bankBadge } from './banks.ts';

const NEW_PAYEE = 'new.payee@kavora';

/**
 * The amount page that the server describes. In the query, `to` names the user's own account that
 * gets the money, and `from` the one that pays. Without `to`, the payee is named by the request
 * context or by the query's `pa`.
 */
export const amount: PageSource = {
  answer: ({ state, user, origin, query, requestContext }) => {
    const own = accountOf(user, { bankAccountUniqueId: query.get('to') });
    const payer =
      accountOf(user, { bankAccountUniqueId: query.get('from') }) ?? payersOf(user, own)[0];
    const { mode, paymentAddress = query.get('pa') ?? NEW_PAYEE } =
      requestContext as SendMoneyRequestContext;
    const payee = payeeOf(state, user.records, mode, paymentAddress);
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
        payer,
        origin,
        payer ? navigate(chooseAccount, { params: { requestContext } }) : navigate(ACCOUNTS_PAGE),
        {
          next: { value: { image: iconPicture(origin, 'app/chevron_down.png') } },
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
      { pn: 'Amount', pgid: 'amount' },
      [slot('amount', widget('UPI_AMOUNT_WIDGET', data, { header: heading }))],
      {
        ...neverCached,
        pageNudges:
          !user.isUPISessionActive || !payer
            ? notReady(user)
            : payee && !canReceive(state, payee)
              ? notOnUPI
              : undefined,
      },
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

/**
 * A list of the user's own accounts. First the user chooses the account that gets the money. The
 * amount page then opens this list again, with the payee in the query, to choose the account that
 * pays.
 */
export const selfPay: PageSource = {
  answer: ({ user, origin, query, requestContext }) => {
    const name = { pn: 'SelfPay', pgid: 'selfpay' };
    const payee = payeeIn(query);
    const own = accountOf(user, { bankAccountUniqueId: query.get('to') });
    const accounts = payee
      ? payersOf(user, own)
      : savingsOf(user).filter((account) => payersOf(user, account).length > 0);
    if (accounts.length === 0) {
      return page(
        name,
        [
          titleSlot('Link two bank accounts', 'Then you can move money from one to the other'),
          buttonSlot('accounts', [
            button('Bank accounts', navigate(ACCOUNTS_PAGE, { params: { mode: 'replace' } })),
          ]),
        ],
        neverCached,
      );
    }
    const cards = accounts.map((account) => {
      const id = account.lasting.bankAccountUniqueId;
      const open = payee
        ? navigate(`/txn/amt?${payee}&from=${id}`, { params: { requestContext } })
        : // The amount page replaces this list, because it opens the same path again above itself.
          navigate(`/txn/amt?to=${id}`, { params: { mode: 'replace' } });
      return bankCard(account, origin, open);
    });
    return payee
      ? page(name, [cardSlot('accounts', cards)], { pageTitle: 'Pay from', ...neverCached })
      : // The home page opens this list in a sheet, which has no bar for a page title.
        page(
          name,
          [cardSlot('accounts', cards, { header: header('Pay to your account') })],
          neverCached,
        );
  },
};

const savingsOf = ({ records }: User) =>
  records.bankAccounts.filter(
    ({ lasting, changing }) => changing.linked && lasting.bankAccountType !== 'CREDIT',
  );

/** The accounts that can pay somebody else, or the user's account `own` if it is given. */
const payersOf = (user: User, own?: BankAccount) =>
  savingsOf(user).filter(
    (account) => account !== own && account.changing.enabled && account.changing.upiPinSet,
  );

/** The part of the query that names the payee. */
function payeeIn(query: URLSearchParams): string | undefined {
  const name = ['to', 'pa'].find((key) => query.has(key));
  return name && `${name}=${encodeURIComponent(query.get(name) ?? '')}`;
}

/** The card of an account. If the user has none that can pay, the card says "Bank accounts". */
function bankCard(
  account: BankAccount | undefined,
  origin: string,
  open: Action,
  look?: RichCard,
): Card {
  const icon = bankBadge(origin, account?.lasting.bankCode);
  return card(account ? titleOf(account) : 'Bank accounts', undefined, open, { icon, ...look });
}
