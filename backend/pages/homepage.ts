import type { Action } from '@/network/wire/action';
import type { PrimitiveCard } from '@/network/wire/card';
import type { Slot } from '@/network/wire/page';
import type { CardSummaryListData, QRScannerWidgetData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { barIcon, navigationBar } from '../builders/navigationBar.ts';
import { click, neverCopied, page, slot, widget } from '../builders/page.ts';
import {
  button,
  card,
  cardSlot,
  header,
  picture,
  richText,
  titleSlot,
} from '../builders/widgets.ts';
import { payeeAt } from '../dataSync/payees.ts';
import { SELF_PAY } from '../ledger/parties.ts';
import { kabir, type User } from '../session/users.ts';
import { askAmount, SELF_PAY_PAGE } from './amount.ts';
import { ACCOUNTS_PAGE } from './bankAccounts.ts';
import { PAY_ADDRESS_PAGE, PAY_CONTACT_PAGE } from './contactSearch.ts';
import { requestSlots } from './moneyRequests.ts';
import { SIM_PAGE } from './onboarding.ts';
import { OWN_CODE_PAGE } from './ownCode.ts';
import { scanSlot } from './scanAndPay.ts';
import { walletRow } from './walletCards.ts';

const name = { pn: 'UPIHome', pgid: 'upi_home' };

/** Headed by a scanner: in a card of its own, or for Kabir behind the page, which scrolls over it. */
export const homepage: PageSource = {
  answer: (visit) => {
    const { user, origin } = visit;
    const greeting = titleSlot(user.firstName ? `Hello, ${user.firstName}` : 'Hello');
    const isClassic = user.accountId === kabir.accountId && user.isUPISessionActive;
    const head = isClassic ? [scanSlot(), greeting] : [greeting, scannerCard()];
    const wallet = user.isUPISessionActive ? [cardSlot('wallet', [walletRow(visit)])] : [];
    const people = user.isUPISessionActive ? [suggestedPayees(origin)] : [];
    return page(name, [...head, ...requestSlots(visit), ...wallet, ...people, ...cardsOf(user)], {
      // Once UPI is active, a copy would still offer to activate it.
      ...(user.isUPISessionActive ? undefined : neverCopied),
      pageTTL: 0,
      navigationBar: navigationBar('Kavora', {
        actions: [barIcon(origin, 'profile/purple_qr.png', 'My QR code', navigate(OWN_CODE_PAGE))],
      }),
      layoutParams: {
        backgroundColor: '#F9FAFB',
        pageType: isClassic ? undefined : 'ANIMATED_MULTI_WIDGET_PAGE',
      },
    });
  },
};

function scannerCard(): Slot {
  const data: QRScannerWidgetData = {
    successAction: navigate('/txn/amt/v3', { screenType: 'AmountInputV2' }),
    scannerText: richText('Scan any QR to pay', { style: { color: '#FFFFFF' } }),
    buttonList: [button('Pay a contact', navigate(PAY_CONTACT_PAGE, search), outlined)],
    buttonListCameraOpen: [button('Enter UPI ID', navigate(PAY_ADDRESS_PAGE, search), outlined)],
    buttonListStyle: {},
  };
  return slot('scanner', widget('QRCODE_SCANNER_WIDGET_V2', data), { padding: '8px 0px' });
}

const search = { screenType: 'Search' };
const outlined = { buttonViewType: 'OUTLINE', buttonColor: '#FFFFFF' } as const;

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

function cardsOf(user: User): Slot[] {
  const open = (url: string, ck: string) =>
    navigate(url, { tracking: click(name, ck, 'CARD_SUMMARY_LIST') });
  return [
    cardSlot(
      'cards',
      user.isUPISessionActive
        ? [
            card('Pay a bill', 'City Power is due on 28 December', open('/demo/one', 'PayBill')),
            card(
              'Transaction history',
              'Your last payment was ₹1,240',
              open('/txn/history_v3', 'TransactionHistory'),
            ),
            card('Bank accounts', 'Check your balance', open(ACCOUNTS_PAGE, 'BankAccounts')),
          ]
        : [
            card(
              'Activate UPI',
              'Pay from your bank account',
              action('ROUTE_SIM_SELECT', {
                url: SIM_PAGE,
                tracking: click(name, 'ActivateUPI', 'CARD_SUMMARY_LIST'),
              }),
            ),
          ],
    ),
    cardSlot('more', [
      card('Profile', 'App PIN and log out', open('/profile', 'Profile')),
      card('Sample pages', 'All that this server knows', open('/dev/start', 'SamplePages')),
    ]),
    cardSlot(
      'recharges',
      ['Mobile', 'Broadband', 'Gas', 'Water', 'FASTag'].map((title) =>
        card(title, undefined, open('/demo/two', 'Recharge')),
      ),
      { header: header('Recharges') },
    ),
  ];
}
