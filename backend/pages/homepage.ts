import type { Action } from '@/network/wire/action';
import type { PrimitiveCard } from '@/network/wire/card';
import type { Slot } from '@/network/wire/page';
import type { ButtonValue } from '@/network/wire/value';
import type {
  ButtonListData,
  CardSummaryListData,
  QRScannerWidgetData,
} from '@/network/wire/widget';
import type { PageSource, PageVisit } from '../answers/sources.ts';
import { billers, type Biller } from '../bills/billers.ts';
import { action, navigate } from '../builders/action.ts';
import { dayOf } from '../builders/day.ts';
import { barIcon, navigationBar } from '../builders/navigationBar.ts';
import { alwaysFetched, click, neverCopied, page, slot, widget } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import {
  button,
  card,
  cardSlot,
  header,
  picture,
  richText,
  type Button,
  type Card,
} from '../builders/widgets.ts';
import { payeeAt } from '../dataSync/payees.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { SELF_PAY } from '../ledger/parties.ts';
import { paymentFor } from '../orders/orders.ts';
import { kabir, type User } from '../session/users.ts';
import { askAmount } from './amount.ts';
import { ACCOUNTS_PAGE } from './bankAccounts.ts';
import { billerIcon, billerPage, billPage } from './bills.ts';
import { SELF_PAY_PAGE } from './classicAmount.ts';
import { PAY_ADDRESS_PAGE, PAY_CONTACT_PAGE } from './contactSearch.ts';
import { requestSlots } from './moneyRequests.ts';
import { SIM_PAGE } from './onboarding.ts';
import { OWN_CODE_PAGE } from './ownCode.ts';
import { PAYMENT_PAGE } from './paymentDetails.ts';
import { wordsFor } from './paymentWords.ts';
import { scanSlot } from './scanAndPay.ts';
import { walletRow } from './walletCards.ts';

const name = { pn: 'UPIHome', pgid: 'upi_home' };

/** Headed by a scanner: in a card of its own, or for Kabir behind the page, which scrolls over it. */
export const homepage: PageSource = {
  answer: (visit) => {
    const { user, origin } = visit;
    const { isUPISessionActive } = user;
    const isClassic = user.accountId === kabir.accountId && isUPISessionActive;
    const scanner = isClassic ? [scanSlot(), waysToPay()] : [scannerCard()];
    const rest = isUPISessionActive
      ? [
          cardSlot('wallet', [walletRow(visit)]),
          suggestedPayees(origin),
          billsAndRecharges(visit),
          lastPayments(visit),
          bankAccounts(origin),
        ]
      : [activation(origin)];
    return page(name, [...scanner, ...requestSlots(visit), ...rest], {
      // Once UPI is active, a copy would still offer to activate it.
      ...(isUPISessionActive ? alwaysFetched : neverCopied),
      navigationBar: navigationBar('Kavora', {
        subtitle: user.firstName ? `Hello, ${user.firstName}` : 'Welcome',
        actions: [
          barIcon(origin, 'profile/purple_qr.png', 'My QR code', navigate(OWN_CODE_PAGE)),
          barIcon(origin, 'rewards/profile.png', 'Profile', open('/profile', 'Profile')),
        ],
      }),
      layoutParams: {
        backgroundColor: '#F9FAFB',
        pageType: isClassic ? undefined : 'ANIMATED_MULTI_WIDGET_PAGE',
      },
    });
  },
};

type Visit = PageVisit & { user: User };

const open = (url: string, ck: string, options: Omit<Action, 'type' | 'url'> = {}) =>
  navigate(url, { tracking: click(name, ck, 'CARD_SUMMARY_LIST'), ...options });

/** Beside the scanner. */
function payOthers(look: ButtonValue): Button[] {
  const search = { screenType: 'Search' } as const;
  const outlined: ButtonValue = {
    buttonViewType: 'OUTLINE',
    // Both have to fit beside each other on a small phone.
    buttonTextSize: 14,
    buttonTextLineHeight: 20,
    ...look,
  };
  return [
    button('Pay a contact', navigate(PAY_CONTACT_PAGE, search), outlined),
    button('Enter UPI ID', navigate(PAY_ADDRESS_PAGE, search), outlined),
  ];
}

/** The scanner behind the page has no room for buttons. */
const waysToPay = (): Slot =>
  slot(
    'ways',
    widget<ButtonListData>('BUTTON_LIST_WIDGET', {
      buttonList: payOthers({ style: { flex: 1 } }),
      style: { gap: 8, flexWrap: 'nowrap' },
    }),
  );

function scannerCard(): Slot {
  const buttons = payOthers({ buttonColor: '#FFFFFF' });
  const data: QRScannerWidgetData = {
    successAction: navigate('/txn/amt/v3', { screenType: 'AmountInputV2' }),
    scannerText: richText('Scan any QR to pay', { style: { color: '#FFFFFF' } }),
    buttonList: buttons,
    buttonListCameraOpen: buttons,
    buttonListStyle: { gap: 8, flexWrap: 'nowrap' },
  };
  return slot('scanner', widget('QRCODE_SCANNER_WIDGET_V2', data), { padding: '8px 0px' });
}

const activation = (origin: string): Slot =>
  cardSlot('activation', [
    card(
      'Activate UPI',
      'Link your bank account and start paying',
      action('ROUTE_SIM_SELECT', {
        url: SIM_PAGE,
        tracking: click(name, 'ActivateUPI', 'CARD_SUMMARY_LIST'),
      }),
      bank(origin),
    ),
  ]);

const bankAccounts = (origin: string): Slot =>
  cardSlot('accounts', [
    card('Bank accounts', 'Check your balance', open(ACCOUNTS_PAGE, 'BankAccounts'), bank(origin)),
  ]);

const bank = (origin: string) => ({
  icon: picture(origin, 'upi_accounts/base_bank.png', { width: 24, height: 24 }),
});

/** The app shows them until this user has paid enough people. */
function suggestedPayees(origin: string): Slot {
  const ownAccount = picture(origin, 'transaction/send_money/homepage_self_pay.png', {
    width: 40,
    height: 40,
  });
  const data: CardSummaryListData = {
    orientation: 'GRID',
    numGridColumns: 4,
    gap: 0,
    colGap: 13,
    renderableComponents: [
      gridCard(
        SELF_PAY,
        { icon: ownAccount },
        navigate(SELF_PAY_PAGE, { screenType: 'BottomSheet' }),
      ),
      ...['naina@kavora', 'om@kavora', 'tara.bose@kavora']
        .map(payeeAt)
        .map(({ name, vpa }) =>
          gridCard(name, { avatar: { charToShow: name[0] } }, askAmount('VPA', vpa)),
        ),
    ],
  };
  return slot(
    'payees',
    widget('CARD_SUMMARY_LIST', data, { viewType: 'CLIENT_SUGGESTED_CONTACTS' }),
  );
}

const gridCard = (name: string, look: PrimitiveCard, action: Action) => ({
  value: {
    type: 'PrimitiveCard',
    cardType: 'VERTICAL_GRID_CARD',
    orientation: 'PORTRAIT',
    title: {
      value: richText(name, {
        noOfLines: 1,
        style: { fontSize: 14, lineHeight: 18, textAlign: 'center', color: '#1D2939' },
      }),
    },
    ...look,
  } as const,
  action,
});

function billsAndRecharges(visit: Visit): Slot {
  // This drawing brings its own ground, so it fills the box.
  const icon = picture(visit.origin, 'transaction/send_money/sendmoney_mobile.png', {
    width: 44,
    height: 44,
  });
  const recharge = open('/bills/mobile_recharge/contacts', 'Mobile', { screenType: 'Search' });
  const data: CardSummaryListData = {
    orientation: 'GRID',
    numGridColumns: 3,
    gap: 0,
    colGap: 0,
    containerStyle: { backgroundColor: '#FFFFFF', borderRadius: 16, paddingTop: 4 },
    renderableComponents: [
      gridCard('Mobile', { icon, iconSize: 'LARGE', iconBackgroundColor: '#EFEDFF' }, recharge),
      ...billers.map((biller) => billerCard(visit, biller)),
    ],
  };
  return slot(
    'bills',
    widget('CARD_SUMMARY_LIST', data, { header: header('Bills and recharges') }),
  );
}

/** A bill that is due comes before one that is paid. */
function billerCard({ state, user, origin }: Visit, biller: Biller) {
  const bills = user.records.bills
    .filter((bill) => bill.biller === biller)
    .map((bill) => ({ ...bill, payment: paymentFor(state, user, bill) }))
    .filter(({ isOwn, payment }) => isOwn || payment);
  const bill = bills.find(({ payment }) => !payment) ?? bills.at(-1);
  const [text, color] = !bill
    ? []
    : !bill.payment
      ? [rupees.format(bill.amount), '#B54708']
      : bill.payment.status === 'PENDING'
        ? ['Being paid', '#475467']
        : ['Paid', '#027A48'];
  const style = { fontSize: 12, lineHeight: 16, textAlign: 'center', color } as const;
  return gridCard(
    biller.service,
    {
      ...billerIcon(origin, biller),
      description: text ? { value: richText(text, { noOfLines: 1, style }) } : undefined,
    },
    open(bill ? billPage(bill) : billerPage(biller), biller.service),
  );
}

function lastPayments({ user, origin }: Visit): Slot {
  const payments = user.records.ledger
    .list()
    .filter(({ entryType }) => entryType !== 'REQUESTED')
    .slice(0, 3);
  if (payments.length === 0) {
    return cardSlot('payments', [
      card(
        'Make your first payment',
        'To a contact, a UPI ID or a QR code',
        open(PAY_CONTACT_PAGE, 'FirstPayment', { screenType: 'Search' }),
        {
          icon: picture(origin, 'transaction/send_money/sendmoney_contact.png', {
            width: 40,
            height: 40,
          }),
        },
      ),
    ]);
  }
  const seeAll = button('See all', open('/txn/history_v3', 'TransactionHistory'), {
    buttonViewType: 'LINK',
  });
  return cardSlot('payments', payments.map(paymentCard), {
    header: header('Last payments', { actionButton: seeAll, showActionButton: true }),
  });
}

function paymentCard(payment: Payment): Card {
  const { transactionId, epochTimestamp, entryType, status } = payment;
  const { other, sum } = wordsFor(payment);
  const when = dayOf(epochTimestamp);
  const isReceived = entryType === 'CREDIT';
  const stand = { PENDING: 'Pending', FAILED: 'Failed' }[status];
  return card(
    other,
    stand ? `${when} · ${stand}` : when,
    open(`${PAYMENT_PAGE}?transactionId=${transactionId}`, 'Payment'),
    {
      avatar: { charToShow: other },
      tagValue: {
        text: isReceived ? `+${sum}` : sum,
        textColor: isReceived ? '#027A48' : '#1D2939',
        backgroundColor: '#FFFFFF',
        textStyle: { fontSize: 16, lineHeight: 24, fontWeight: 'semibold' },
      },
    },
  );
}
