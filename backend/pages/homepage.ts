import type { Slot } from '@/network/wire/page';
import type { ButtonValue } from '@/network/wire/value';
import type { ButtonListData, QRScannerWidgetData } from '@/network/wire/widget';
import type { PageSource, UserVisit } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { barIcon, navigationBar } from '../builders/navigationBar.ts';
import { alwaysFetched, click, neverCached, page, slot, widget } from '../builders/page.ts';
import { button, card, cardSlot, iconPicture, richText, type Button } from '../builders/widgets.ts';
import { kabir } from '../session/users.ts';
import { ACCOUNTS_PAGE, hasBankAccount } from './bankAccounts.ts';
import { PAY_ADDRESS_PAGE, PAY_CONTACT_PAGE } from './contactSearch.ts';
import { billsAndRecharges, suggestedPayees } from './homeGrids.ts';
import { homeName, openFromHome } from './homeLink.ts';
import { lastPayments } from './lastPayments.ts';
import { requestSlots } from './moneyRequests.ts';
import { SIM_PAGE } from './onboarding.ts';
import { OWN_CODE_PAGE } from './ownCode.ts';
import { scanSlot } from './scanAndPay.ts';
import { walletRow } from './walletCards.ts';

/**
 * The home page begins with a scanner in a card. Kabir gets the classic layout once UPI is active:
 * there the scanner lies behind the page, which scrolls over it.
 */
export const homepage: PageSource = {
  answer: (visit) => {
    const { user, origin } = visit;
    const { isUPISessionActive } = user;
    const isClassic = user.accountId === kabir.accountId && isUPISessionActive;
    const scanner = isClassic ? [scanSlot(), waysToPay()] : [scannerCard()];
    const rest = isUPISessionActive
      ? [
          cardSlot('wallet', [walletRow(visit)]),
          suggestedPayees(visit),
          billsAndRecharges(visit),
          lastPayments(visit),
          bankAccounts(visit),
        ]
      : [activation(origin)];
    return page(homeName, [...scanner, ...requestSlots(visit), ...rest], {
      // After the user has activated UPI, a cached page would still offer to activate it.
      ...(isUPISessionActive ? alwaysFetched : neverCached),
      navigationBar: navigationBar('Kavora', {
        subtitle: user.firstName ? `Hello, ${user.firstName}` : 'Welcome',
        actions: [
          barIcon(origin, 'profile/purple_qr.png', 'My QR code', navigate(OWN_CODE_PAGE)),
          barIcon(origin, 'rewards/profile.png', 'Profile', openFromHome('/profile', 'Profile')),
        ],
      }),
      layoutParams: {
        backgroundColor: '#F9FAFB',
        pageType: isClassic ? undefined : 'ANIMATED_MULTI_WIDGET_PAGE',
      },
    });
  },
};

/** Buttons for payments without the scanner. */
function payOthers(look: ButtonValue): Button[] {
  const search = { screenType: 'Search' } as const;
  const outlined: ButtonValue = {
    buttonViewType: 'OUTLINE',
    // Both buttons have to fit into one row on a small phone.
    buttonTextSize: 14,
    buttonTextLineHeight: 20,
    ...look,
  };
  return [
    button('Pay a contact', navigate(PAY_CONTACT_PAGE, search), outlined),
    button('Enter UPI ID', navigate(PAY_ADDRESS_PAGE, search), outlined),
  ];
}

/** A slot for the buttons, because the scanner behind the page has no room for them. */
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
        tracking: click(homeName, 'ActivateUPI', 'CARD_SUMMARY_LIST'),
      }),
      bank(origin),
    ),
  ]);

function bankAccounts({ user, origin }: UserVisit): Slot {
  const text = hasBankAccount(user) ? 'Check your balance' : 'Link one to send and receive money';
  return cardSlot('accounts', [
    card('Bank accounts', text, openFromHome(ACCOUNTS_PAGE, 'BankAccounts'), {
      // With these margins, the text begins below that of the payments.
      icon: { ...bank(origin).icon, style: { marginLeft: 8, marginRight: 8 } },
    }),
  ]);
}

const bank = (origin: string) => ({
  icon: iconPicture(origin, 'upi_accounts/base_bank.png'),
});
