import type { RichCard } from '@/network/wire/card';
import { DEFAULT_UPI_LITE_CONFIG } from '@/platform/remoteConfig/defaults';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import type { ShownWallet } from './balanceRules';

export interface BalanceCard extends RichCard {
  dataId?: string;
}

/** What each form of the card is drawn from. */
export interface BalanceFormProps {
  card: BalanceCard;
  wallet: ShownWallet;
  /** A tap on the card, or on the button that stands for it. */
  onPress: () => void;
}

/** The pictures go by what they tell. */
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
