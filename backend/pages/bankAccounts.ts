import { randomUUID } from 'node:crypto';
import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { LinkUPIAccountsData } from '@/network/wire/list';
import type { CredDetails } from '@/network/wire/npci';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { alwaysFetched, neverCopied, page, slot, widget } from '../builders/page.ts';
import {
  button,
  buttonSlot,
  card,
  cardSlot,
  picture,
  richText,
  textSlot,
  titleSlot,
  type Card,
} from '../builders/widgets.ts';
import type { BankAccount } from '../dataSync/userRecords.ts';
import { partyOf, type User } from '../session/users.ts';

export const LINK_PAGE = '/upi/onboard/link_upi_accounts';
export const ACCOUNTS_PAGE = '/upi/onboard/upi_accounts';
export const SET_PIN_PAGE = '/upi/onboard/set_pin';
export const BALANCE_PAGE = '/upi/onboard/balance';

const goHome = navigate('/homepage', { params: { mode: 'clear' } });

/** What linking has found. The banks of credit cards don't answer. */
export const linkedAccounts: PageSource = {
  answer: ({ user, origin }) => {
    const savings = user.records.bankAccounts.filter(
      ({ lasting }) => lasting.bankAccountType === 'SAVINGS',
    );
    const list = accountCards(savings, origin, (account, look) => {
      const { bankAccountUniqueId } = account.lasting;
      const select = action('KVUPI__BANK_SELECT', { params: { bankAccountUniqueId } });
      return card(titleOf(account), 'Has a UPI PIN', select, look);
    });
    const failCard = {
      value: {
        title: richText('No answer, try again'),
        actionIcon: picture(origin, 'app/chevron_right_new_1.png', { width: 24, height: 24 }),
      },
      action: action('KVUPI__AUTO_FETCH_AND_AUTO_LINK'),
    };
    const data: LinkUPIAccountsData = {
      sections: [
        { title: { text: 'Savings accounts' }, list },
        { title: { text: 'Credit cards' }, failCard },
      ],
      continueButton: { button: button('Continue', goHome, { disabled: false }) },
    };
    return page(
      { pn: 'LinkUPIAccounts', pgid: 'link_upi_accounts' },
      [
        titleSlot('Your bank accounts', `Found for ${user.mobileNumber}`),
        slot('accounts', widget('UPI_ACCOUNT_WIDGET', data)),
      ],
      neverCopied,
    );
  },
};

export const upiAccounts: PageSource = {
  answer: ({ user, origin }) => {
    const cards = accountCards(user.records.bankAccounts, origin, (account, look) => {
      const value = richText('Check balance', { style: { color: '#4D43FE' } });
      const description = { value, action: checkBalance(user, account) };
      return card(titleOf(account), undefined, undefined, { ...look, description });
    });
    return page(
      { pn: 'UPIAccounts', pgid: 'upi_accounts' },
      [cards.length > 0 ? cardSlot('accounts', cards) : textSlot('none', 'There is no account')],
      { pageTitle: 'Bank accounts', ...alwaysFetched },
    );
  },
};

/** A card for each account; those without a UPI PIN lead to where one is set. */
function accountCards(
  accounts: readonly BankAccount[],
  origin: string,
  cardWithPin: (account: BankAccount, look: RichCard) => Card,
): Card[] {
  const icon = picture(origin, 'upi_accounts/base_bank.png', { width: 24, height: 24 });
  const linked = accounts.filter(({ changing }) => changing.linked);
  return linked.map((account) => {
    const { bankAccountUniqueId } = account.lasting;
    const look = { icon, tagValue: account.changing.primary ? primaryTag : undefined };
    const setPin = navigate(SET_PIN_PAGE, { params: { requestContext: { bankAccountUniqueId } } });
    return account.changing.upiPinSet
      ? cardWithPin(account, look)
      : card(titleOf(account), 'Set a UPI PIN', setPin, look);
  });
}

export const titleOf = ({ lasting }: BankAccount) =>
  `${lasting.bankName} ${lasting.maskedAccountNumber}`;

const primaryTag = {
  text: 'Primary',
  textColor: '#027A48',
  backgroundColor: '#D1FADF',
  containerStyle: { marginLeft: 8 },
};

export function checkBalance(user: User, account: BankAccount): Action {
  const { bankAccountUniqueId } = account.lasting;
  const txnId = randomUUID();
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
export function pinRequest(
  user: User,
  { lasting }: BankAccount,
  txnId: string = randomUUID(),
): CredDetails {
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

/** Opened by the action that has checked the UPI PIN. */
export const balance: PageSource = {
  answer: ({ user, requestContext }) => {
    const account = accountOf(user, requestContext);
    return page(
      { pn: 'Balance', pgid: 'balance' },
      [
        account
          ? titleSlot(balanceOf(account), titleOf(account))
          : titleSlot('There is no such account'),
        buttonSlot('home', [button('Go to home', goHome)]),
      ],
      { pageTitle: 'Balance', ...neverCopied },
    );
  },
};

function balanceOf({ money: { balance, limit } }: BankAccount): string {
  return limit === undefined
    ? rupees.format(balance / 100)
    : `${rupees.format(-balance / 100)} owed`;
}

export const accountOf = ({ records }: User, { bankAccountUniqueId }: Record<string, unknown>) =>
  records.bankAccounts.find(({ lasting }) => lasting.bankAccountUniqueId === bankAccountUniqueId);
