import { randomUUID } from 'node:crypto';
import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { LinkUPIAccountsData } from '@/network/wire/list';
import type { CredDetails } from '@/network/wire/npci';
import type { ButtonValue, TagValue } from '@/network/wire/value';
import type { PageSource } from '../answers/sources.ts';
import { action, goHome, navigate } from '../builders/action.ts';
import { bottomButton, messageSlot, tick } from '../builders/message.ts';
import { alwaysFetched, neverCached, page, slot, widget } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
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
import { accountName } from '../ledger/parties.ts';
import { partyOf, type User } from '../session/users.ts';
import { bankBadge } from './banks.ts';

export const LINK_PAGE = '/upi/onboard/link_upi_accounts';
export const ACCOUNTS_PAGE = '/upi/onboard/upi_accounts';
export const SET_PIN_PAGE = '/upi/onboard/set_pin';
export const SELECT_BANK_PAGE = '/upi/onboard/select_bank_for_upi_linking';
export const ACCOUNT_READY_PAGE = '/upi/onboard/account_ready';
export const CHANGE_PIN_PAGE = '/upi/onboard/change_pin';
export const BALANCE_PAGE = '/upi/onboard/balance';

const linkAnother = (look?: ButtonValue) =>
  button('Link a bank account', navigate(SELECT_BANK_PAGE), look);

/** The accounts that were found for a user who has just set up UPI. */
export const linkedAccounts: PageSource = {
  answer: ({ user, origin }) => {
    const savings = user.records.bankAccounts.filter(
      ({ lasting }) => lasting.bankAccountType === 'SAVINGS',
    );
    const list = accountCards(savings, origin, (account, look) => {
      const { bankAccountUniqueId } = account.lasting;
      const select = action('KVUPI__BANK_SELECT', { params: { bankAccountUniqueId } });
      return card(titleOf(account), 'Ready to pay', select, look);
    });
    const data: LinkUPIAccountsData =
      list.length > 0
        ? {
            sections: [{ list }],
            continueButton: { button: button('Continue', goHome, { disabled: false }) },
          }
        : {
            continueButton: {
              button: linkAnother({ disabled: false }),
              secondaryButtons: [button('Later', goHome, { buttonViewType: 'OUTLINE' })],
            },
          };
    return page(
      { pn: 'LinkUPIAccounts', pgid: 'link_upi_accounts' },
      [
        list.length > 0
          ? titleSlot('Your bank accounts', `Found for ${user.mobileNumber}`)
          : noAccount(origin),
        slot('accounts', widget('UPI_ACCOUNT_WIDGET', data)),
      ],
      neverCached,
    );
  },
};

export const upiAccounts: PageSource = {
  answer: ({ user, origin }) => {
    const cards = accountCards(user.records.bankAccounts, origin, balanceCard(user));
    return page(
      { pn: 'UPIAccounts', pgid: 'upi_accounts' },
      cards.length > 0
        ? [
            cardSlot('accounts', cards),
            ...(user.records.bankAccounts.some(hasPin)
              ? [
                  buttonSlot('change-pin', [
                    button('Change a UPI PIN', navigate(CHANGE_PIN_PAGE), {
                      buttonViewType: 'OUTLINE',
                    }),
                  ]),
                ]
              : []),
            buttonSlot('link', [linkAnother({ buttonViewType: 'OUTLINE' })]),
          ]
        : [noAccount(origin), bottomButton(linkAnother())],
      { pageTitle: 'Bank accounts', ...alwaysFetched },
    );
  },
};

const hasPin = ({ changing: { linked, enabled, upiPinSet } }: BankAccount) =>
  linked && enabled && upiPinSet;

/** The user chooses the account whose UPI PIN is to change. */
export const changePin: PageSource = {
  answer: ({ user, origin }) =>
    page(
      { pn: 'ChangeUPIPin', pgid: 'change_upi_pin' },
      [
        titleSlot('Change a UPI PIN', 'Choose the account'),
        cardSlot(
          'accounts',
          accountCards(user.records.bankAccounts.filter(hasPin), origin, (account, look) => {
            const { bankAccountUniqueId } = account.lasting;
            const change = action('KVUPI__BANK_ACCOUNT_CHANGE_PIN_INIT', {
              params: { bankAccountUniqueId },
            });
            return card(titleOf(account), undefined, change, look);
          }),
        ),
        onlyDemoPin,
      ],
      neverCached,
    ),
};

/** The simulated bank can't read the PIN that it gets, so it can't learn a new one. */
export const onlyDemoPin = textSlot('pin', 'In this demo the new UPI PIN has to be 123456');

const noAccount = (origin: string) =>
  messageSlot(
    picture(origin, 'transaction/emnpty_txn_history.png'),
    'No bank account yet',
    'Link one to send and receive money',
  );

/** Shown after the user has set or changed the UPI PIN of an account. */
export const accountReady: PageSource = {
  answer: ({ user, origin, requestContext }) => {
    const account = accountOf(user, requestContext);
    return page(
      { pn: 'AccountReady', pgid: 'account_ready' },
      [
        requestContext.isChange
          ? messageSlot(tick(origin), 'UPI PIN changed', 'Use the new one for this account')
          : messageSlot(
              tick(origin),
              'You’re ready to pay',
              'Your UPI PIN is set for this account',
            ),
        cardSlot('account', accountCards(account ? [account] : [], origin, balanceCard(user))),
        bottomButton(button('Go to home', goHome)),
      ],
      neverCached,
    );
  },
};

/** A card that asks for the balance when it is tapped, unless the bank has blocked the account. */
const balanceCard = (user: User) => (account: BankAccount, look: RichCard) => {
  const { enabled, disableReason } = account.changing;
  if (!enabled) {
    return card(titleOf(account), disableReason, undefined, look);
  }
  const check = checkBalance(user, account);
  // The line has the action too: after a tap on it, only this line shows a loader, and the user can
  // go on with the other accounts.
  const description = { value: link('Check balance'), action: check };
  return card(titleOf(account), undefined, check, { ...look, description });
};

const link = (text: string) =>
  richText(text, { style: { fontSize: 14, lineHeight: 20, color: '#4D43FE' } });

/** A card for each linked account. Without a UPI PIN, it opens the page that sets one. */
function accountCards(
  accounts: readonly BankAccount[],
  origin: string,
  cardWithPin: (account: BankAccount, look: RichCard) => Card,
): Card[] {
  const linked = accounts.filter(({ changing }) => changing.linked);
  return linked.map((account) => {
    const { bankAccountUniqueId, bankCode } = account.lasting;
    const icon = bankBadge(origin, bankCode);
    const look = { icon, tagValue: tagOf(account) };
    const setPin = navigate(SET_PIN_PAGE, { params: { requestContext: { bankAccountUniqueId } } });
    return account.changing.upiPinSet
      ? cardWithPin(account, look)
      : card(titleOf(account), undefined, setPin, {
          ...look,
          description: { value: link('Set a UPI PIN') },
        });
  });
}

export const titleOf = ({ lasting }: BankAccount) => accountName(lasting);

function tagOf({ lasting, changing }: BankAccount): TagValue | undefined {
  if (lasting.bankAccountType === 'CREDIT') {
    return tag('Credit card', '#475467', '#F2F4F7');
  }
  return changing.primary ? tag('Primary', '#027A48', '#D1FADF') : undefined;
}

const tag = (text: string, textColor: string, backgroundColor: string): TagValue => ({
  text,
  textColor,
  backgroundColor,
  containerStyle: { marginLeft: 8 },
});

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

/**
 * The details with which the NPCI library asks for a UPI PIN. Each request has its own transaction
 * id, because the encrypted PIN is valid for only one transaction.
 */
export function pinRequest(
  user: User,
  account: BankAccount,
  txnId: string = randomUUID(),
): CredDetails {
  const { vpa, mobileNumber } = partyOf(user);
  return {
    credType: ['balance'],
    txnId: [txnId],
    mobileNumber,
    payerAddr: vpa,
    payerAccount: titleOf(account),
    payeeAddr: vpa,
    mPinLength: String(account.lasting.upiPinLength),
  };
}

/** Shows the balance of an account. The page opens after the UPI PIN was checked. */
export const balance: PageSource = {
  answer: ({ user, origin, requestContext }) => {
    const account = accountOf(user, requestContext);
    return page(
      { pn: 'Balance', pgid: 'balance' },
      [
        account
          ? messageSlot(
              picture(origin, 'transaction/default_selected_bank.png'),
              balanceOf(account),
              titleOf(account),
            )
          : titleSlot('We can’t find this account'),
        bottomButton(button('Go to home', goHome)),
      ],
      { pageTitle: 'Balance', ...neverCached },
    );
  },
};

function balanceOf({ money: { balance, limit } }: BankAccount): string {
  return limit === undefined
    ? rupees.format(balance / 100)
    : `${rupees.format(-balance / 100)} owed`;
}

export const hasBankAccount = ({ records }: User) =>
  records.bankAccounts.some(({ changing }) => changing.linked);

/** Finds a savings account of the user at this bank that is linked, or one that isn't. */
export const savingsAt = ({ records }: User, bankCode: unknown, isLinked: boolean) =>
  records.bankAccounts.find(
    ({ lasting, changing }) =>
      lasting.bankAccountType === 'SAVINGS' &&
      lasting.bankCode === bankCode &&
      changing.linked === isLinked,
  );

export const accountOf = ({ records }: User, { bankAccountUniqueId }: Record<string, unknown>) =>
  records.bankAccounts.find(({ lasting }) => lasting.bankAccountUniqueId === bankAccountUniqueId);
