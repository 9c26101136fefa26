import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { ImageValue } from '@/network/wire/value';
import type { PageVisit } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { button, card, iconPicture, richText, type Card } from '../builders/widgets.ts';
import { WALLET_NAME } from '../ledger/parties.ts';
import { isBound, syncFirst } from '../ledger/wallets.ts';
import type { User } from '../session/users.ts';

export const ADD_MONEY_PAGE = '/upi_lite/addmoney';
export const MANAGEMENT_PAGE = '/upi_lite/management';

/**
 * The data that the cards below depend on. The app replaces parts of their content with what it
 * knows about the wallet on this phone.
 */
type Visit = Pick<PageVisit, 'origin' | 'header'> & { user?: User };

/** The card on the home page. */
export const walletRow = (visit: Visit): Card =>
  card(WALLET_NAME, undefined, openWallet(visit), {
    cardType: 'UPI_LITE_HOME',
    icon: iconPicture(visit.origin, 'homepage/UPI_ID_GRID/plus_icon_small.png'),
  });

/** The card in the profile, with a button. */
export const profileCard = (visit: Visit): Card =>
  card(
    WALLET_NAME,
    isBound(visit.header) ? 'Balance: none' : 'Pay without a PIN',
    openWallet(visit),
    {
      cardType: 'UPI_LITE_PROFILE',
      icon: flash(visit.origin),
      tagValue: lowBalance,
      next: button('Open', openWallet(visit), { buttonSize: 'SMALL' }),
    },
  );

/** A card that opens the wallet's page. Its button does the same. */
export const checkBalanceCard = ({ origin }: Visit): Card =>
  card(WALLET_NAME, 'Balance: none', navigate(MANAGEMENT_PAGE), {
    cardType: 'UPI_LITE_CHECK_BALANCE',
    icon: flash(origin),
    tagValue: lowBalance,
    next: button('Open', navigate(MANAGEMENT_PAGE), { buttonSize: 'SMALL' }),
  });

/** The card on the wallet's page, where the user can refresh the balance. */
export function balanceCard({ origin }: Visit): Card {
  const refresh = {
    value: { image: iconPicture(origin, 'upi_lite/refresh.png') },
    action: action('DEV__REFRESH_LITE'),
  };
  const balance: RichCard = {
    cardType: 'BALANCE_CARD',
    superTitle: richText('Balance', { style: { fontSize: 14, lineHeight: 20 } }),
    title: {
      value: richText(WALLET_NAME, {
        style: { fontSize: 32, lineHeight: 40, fontWeight: 'bold', color: '#1D2939' },
        actionButtons: [refresh],
      }),
    },
    next: button('Add money', navigate(ADD_MONEY_PAGE), { style: { marginTop: 12 } }),
    style: { alignItems: 'stretch', paddingTop: 16, paddingBottom: 16, gap: 12 },
  };
  return card(WALLET_NAME, 'Pays up to ₹500 without a PIN', undefined, balance);
}

const flash = (origin: string): ImageValue =>
  iconPicture(origin, 'upi_lite/upi_lite_forward_icon.png');

const lowBalance = {
  text: 'Low balance',
  textColor: '#B54708',
  backgroundColor: '#FEF0C7',
  containerStyle: { marginRight: 8 },
};

/**
 * The action that activates a wallet, or restores the one that this phone has lost. If the phone
 * knows another balance than the bank, the action brings the right one, which the phone takes over
 * as soon as it shows the card.
 */
function openWallet({ user, header }: Visit): Action {
  const wallet = user?.records.wallet;
  if (!isBound(header)) {
    return action(wallet?.isOpen ? 'KVUPI__UPI_LITE_MANUAL_REACTIVATION' : ACTIVATE);
  }
  // This also corrects a wallet that was closed at the server without the phone's knowledge.
  const correction = wallet && syncFirst(wallet, header);
  return correction
    ? action(ACTIVATE, {
        params: {
          clLibraryAction: {
            type: 'CLIENT_UPI_LITE_REGISTER_ARPC',
            params: correction.library,
          },
          postExecuteAction: action('KVUPI__UPI_LITE_BALANCE_UPDATE'),
        },
      })
    : action(ACTIVATE);
}

const ACTIVATE = 'KVUPI__LITE_ELIGIBLE_BANKS_CHECK';
