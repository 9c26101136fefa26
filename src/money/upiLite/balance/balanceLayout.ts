import type { RichCard } from '@/network/wire/card';
import { DEFAULT_UPI_LITE_CONFIG } from '@/platform/remoteConfig/defaults';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import type { ShownWallet } from './balanceRules';

export interface BalanceCard extends RichCard {
  dataId?: string;
}

/** The props of each layout of the card. */
export interface BalanceLayoutProps {
  card: BalanceCard;
  wallet: ShownWallet;
  /** Handles a tap on the card, or on its button if the card itself can't be tapped. */
  onPress: () => void;
}

/**
 * Returns the remote settings for the cards. The pictures have the names that `homePicture`
 * returns.
 */
export const useWalletSettings = () =>
  useSetting(() => {
    const { uiDetails, lowBalanceAmount, images } = fetchUPILiteConfig();
    const { homeLowBalance, homeActivateLite } = DEFAULT_UPI_LITE_CONFIG.images;
    return {
      displayLabel: uiDetails.displayLabel || 'UPI Lite',
      lowBalanceAmount,
      LOW_BALANCE: images.homeLowBalance || homeLowBalance,
      ACTIVATE: images.homeActivateLite || homeActivateLite,
    };
  });
