import type { Slot } from '@/network/wire/page';
import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { dayOf } from '../builders/day.ts';
import { alwaysFetched, page } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import {
  button,
  buttonSlot,
  card,
  cardSlot,
  header,
  iconPicture,
  amountAtEnd,
  titleSlot,
  type Card,
} from '../builders/widgets.ts';
import type { BankAccount } from '../dataSync/userRecords.ts';
import type { User } from '../session/users.ts';
import { titleOf } from './bankAccounts.ts';
import { payButton } from './payButton.ts';

/** Shows the debts on the user's credit cards, and the offers of the card partner. */
export const cardsHome: PageSource = {
  answer: ({ user, origin }) => {
    user.records.tabVisit = { intent: 'CARD', time: Date.now() };
    const accounts = user.records.bankAccounts.filter(
      ({ lasting, changing }) => lasting.bankAccountType === 'CREDIT' && changing.linked,
    );
    return page(
      { pn: 'CardsHome', pgid: 'cards_home' },
      accounts.length > 0 ? ownCards(user, accounts, origin) : invitation(origin),
      { ...alwaysFetched, pageTitle: 'Your cards' },
    );
  },
};

const openPartner = action('KVCBC__UPSWING_TO_INVOKE_SDK');
const openPartnerAt = (screen: 'offers' | 'apply') =>
  action('CLIENT_UPSWING_INVOKE_DEEPLINKS', {
    params: { deeplink: `cards://${screen}`, deeplinkIos: `cards-ios://${screen}` },
  });

/** Without the partner's card, the user first learns how to get it. */
const offer = (origin: string, hasPartnerCard: boolean) =>
  card(
    'Extra cashback at shops',
    'For paying with the partner card',
    openPartnerAt(hasPartnerCard ? 'offers' : 'apply'),
    { icon: iconPicture(origin, 'benefit_gift.webp') },
  );

const invitation = (origin: string) => [
  titleSlot('Get a credit card', 'Use it to pay shops by UPI'),
  cardSlot('partner', [offer(origin, false)]),
  buttonSlot('get', [button('How to get the partner card', openPartnerAt('apply'))]),
];

function ownCards(user: User, accounts: readonly BankAccount[], origin: string): Slot[] {
  const total = accounts.reduce((sum, account) => sum + owedOn(account), 0);
  const next = accounts.find((account) => owedOn(account) > 0);
  const partnerCard = accounts.find(
    ({ lasting }) => lasting.bankAccountSubType === 'UPSWING_SECURED',
  );
  return [
    next
      ? titleSlot(`${rupees.format(total)} to pay`, `By ${dayOf(nextDueDay())}`)
      : titleSlot('Nothing to pay', 'All your card bills are paid'),
    cardSlot(
      'cards',
      accounts.map((account) => creditCard(account, origin)),
    ),
    ...(next ? [buttonSlot('pay', [payButton(user, titleOfBill(next), payBill(next))])] : []),
    cardSlot(
      'partner',
      [
        ...(partnerCard ? [ownPartnerCard(partnerCard, origin)] : []),
        offer(origin, partnerCard !== undefined),
      ],
      {
        header: header('From our card partner'),
      },
    ),
  ];
}

/** The debt on a card, in rupees. It is 0 if the user has paid more than the bill. */
export const owedOn = ({ money }: BankAccount) => Math.max(-money.balance / 100, 0);

const titleOfBill = (account: BankAccount) =>
  `Pay ${account.lasting.bankName} ${rupees.format(owedOn(account))}`;

const payBill = ({ lasting: { bankAccountUniqueId } }: BankAccount) =>
  action('DEV__PAY_CARD_BILL', { params: { bankAccountUniqueId } });

function creditCard(account: BankAccount, origin: string): Card {
  const owed = owedOn(account);
  const icon = cardIcon(origin);
  return owed > 0
    ? card(titleOf(account), 'Tap to pay the bill', payBill(account), {
        icon,
        ...amountAtEnd(rupees.format(owed)),
      })
    : card(titleOf(account), 'Nothing to pay', undefined, { icon });
}

const ownPartnerCard = ({ lasting }: BankAccount, origin: string) =>
  card('Partner card', `Ending ${lasting.maskedAccountNumber.slice(-4)}`, openPartner, {
    icon: cardIcon(origin),
  });

const cardIcon = (origin: string) => iconPicture(origin, 'upi_accounts/base_credit_card.png');

/** Every card's bill is due on the 5th. */
function nextDueDay(): number {
  const today = new Date();
  const month = today.getUTCMonth() + (today.getUTCDate() > 5 ? 1 : 0);
  return Date.UTC(today.getUTCFullYear(), month, 5);
}
