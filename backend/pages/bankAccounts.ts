import { randomUUID } from 'node:crypto';
import type { Action } from '@/network/wire/action';
import type { ActionFieldValue, DateFieldValue } from '@/network/wire/form';
import type { CredDetails } from '@/network/wire/npci';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { formSlot, submitButton, textBox } from '../builders/form.ts';
import { neverCopied, page } from '../builders/page.ts';
import { foreignWebsite } from '../builders/websites.ts';
import {
  button,
  buttonSlot,
  card,
  cardSlot,
  picture,
  richText,
  textSlot,
  titleSlot,
} from '../builders/widgets.ts';
import type { BankAccount } from '../dataSync/userRecords.ts';
import { partyOf, type User } from '../session/users.ts';

export const LINK_PAGE = '/upi/onboard/link_upi_accounts';
export const ACCOUNTS_PAGE = '/upi/onboard/upi_accounts';
export const SET_PIN_PAGE = '/upi/onboard/set_pin';
export const BALANCE_PAGE = '/upi/onboard/balance';

const goHome = navigate('/homepage', { params: { mode: 'clear' } });
const setPinOf = ({ lasting: { bankAccountUniqueId } }: BankAccount) =>
  navigate(SET_PIN_PAGE, { params: { requestContext: { bankAccountUniqueId } } });

const titleOf = ({ lasting }: BankAccount) => `${lasting.bankName} ${lasting.maskedAccountNumber}`;
const bankIcon = (origin: string) =>
  picture(origin, 'upi_accounts/base_bank.png', { width: 24, height: 24 });

/** What linking has found. */
export const linkedAccounts: PageSource = {
  answer: ({ user, origin }) => {
    const icon = bankIcon(origin);
    const cards = user.records.bankAccounts.map((account) => {
      const { bankAccountUniqueId } = account.lasting;
      return account.changing.upiPinSet
        ? card(
            titleOf(account),
            'Has a UPI PIN',
            action('KVUPI__BANK_SELECT', { params: { bankAccountUniqueId } }),
            { icon },
          )
        : card(titleOf(account), 'Set a UPI PIN', setPinOf(account), { icon });
    });
    return page(
      { pn: 'LinkUPIAccounts', pgid: 'link_upi_accounts' },
      [
        titleSlot('Your bank accounts', `Found for ${user.mobileNumber}`),
        cards.length > 0 ? cardSlot('accounts', cards) : textSlot('none', 'There is no account'),
        buttonSlot('continue', [button('Continue', goHome)]),
      ],
      neverCopied,
    );
  },
};

export const upiAccounts: PageSource = {
  answer: ({ user, origin }) => {
    const { bankAccounts, accountsToLink } = user.records;
    const icon = bankIcon(origin);
    const cards = bankAccounts.map((account) => {
      const options = { icon, tagValue: account.changing.primary ? primaryTag : undefined };
      return account.changing.upiPinSet
        ? card(titleOf(account), undefined, undefined, {
            ...options,
            description: {
              value: richText('Check balance', { style: { color: '#4D43FE' } }),
              action: checkBalance(user, account),
            },
          })
        : card(titleOf(account), 'Set a UPI PIN', setPinOf(account), options);
    });
    return page(
      { pn: 'UPIAccounts', pgid: 'upi_accounts' },
      [
        cards.length > 0 ? cardSlot('accounts', cards) : textSlot('none', 'No account is linked'),
        // The app may have been closed before it could link them.
        ...(accountsToLink.length > 0 && user.isUPISessionActive
          ? [buttonSlot('link', [button('Find my accounts', action(LINK_ACCOUNTS))])]
          : []),
      ],
      { pageTitle: 'Bank accounts', ...neverCopied },
    );
  },
};

const LINK_ACCOUNTS = 'KVUPI__AUTO_FETCH_AND_AUTO_LINK';

const primaryTag = {
  text: 'Primary',
  textColor: '#027A48',
  backgroundColor: '#D1FADF',
  containerStyle: { marginLeft: 8 },
};

export function checkBalance(user: User, account: BankAccount): Action {
  const { bankAccountUniqueId } = account.lasting;
  const txnId = `${bankAccountUniqueId}.${randomUUID()}`;
  const credDetails = pinRequest(user, account, txnId);
  return action('KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT', {
    params: {
      bankAccountUniqueId,
      clLibraryAction: { params: { credDetails } },
      postExecuteAction: action('KVUPI__BANK_ACCOUNT_CHECK_BALANCE', { params: { txnId } }),
    },
  });
}

/** Each is for a transaction of its own: the credential fits no other one. */
export function pinRequest(user: User, { lasting }: BankAccount, txnId: string): CredDetails {
  const { vpa, mobileNumber } = partyOf(user);
  return {
    credType: ['balance'],
    txnId: [txnId],
    mobileNumber,
    payerAddr: vpa,
    payeeAddr: vpa,
    mPinLength: String(lasting.upiPinLength),
  };
}

const rupees = new Intl.NumberFormat('en-IN', { style: 'currency', currency: 'INR' });

/** Only a transaction that the right UPI PIN has opened shows it. */
export const balance: PageSource = {
  answer: ({ user: { records }, requestContext }) => {
    const txnId = String(requestContext.txnId);
    const account = records.openedBalances.has(txnId)
      ? records.bankAccounts.find(({ lasting }) =>
          txnId.startsWith(`${lasting.bankAccountUniqueId}.`),
        )
      : undefined;
    return page(
      { pn: 'Balance', pgid: 'balance' },
      [
        account
          ? titleSlot(rupees.format(account.balance), titleOf(account))
          : titleSlot('Your balance', 'Your UPI PIN shows it, once'),
        buttonSlot('home', [button('Go to home', goHome)]),
      ],
      { pageTitle: 'Balance', ...neverCopied },
    );
  },
};

/** For the debit card of an account: its bank asks for both numbers before it takes a new PIN. */
export const setPin: PageSource = {
  answer: ({ user, origin, requestContext: { bankAccountUniqueId } }) => {
    const account = user.records.bankAccounts.find(
      ({ lasting }) => lasting.bankAccountUniqueId === bankAccountUniqueId,
    );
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
    };
    const bankPage: ActionFieldValue = {
      formFieldType: 'ACTION',
      name: 'bankPage',
      title: richText('Take them from your bank', { style: { color: '#1D2939' } }),
      next: {
        value: { image: picture(origin, 'app/chevron_right_new_1.png', { width: 24, height: 24 }) },
        action: action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', {
          url: `${foreignWebsite(origin)}/set-pin`,
        }),
      },
    };
    return page({ pn: 'SetUPIPin', pgid: 'set_upi_pin' }, [
      titleSlot('Set a UPI PIN', account && titleOf(account)),
      formSlot('debit-card', [card, expiry, bankPage], {
        submitButton: submitButton({
          button: button(
            'Continue',
            action('KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT', { params: { bankAccountUniqueId } }),
          ),
        }),
      }),
    ]);
  },
};
