import type { TransactionMode } from '@/navigation/Routes';
import type { OverlayCard } from '@/network/wire/receipt';

export interface OverlayProps extends OverlayCard {
  transactionMode?: TransactionMode;
  /** The animation has played, and the texts have moved up. */
  onLottieEnd?: () => void;
  /** The texts stay where they are. */
  skipYTranslate?: boolean;
  /** Tells of the end also when the texts stay. */
  lottieEndCallbackWithoutAnimation?: boolean;
  /** Plays over and over: no end is told. */
  enableLottieLoop?: boolean;
  /** "Powered by UPI" */
  enableFooter?: boolean;
  enableLayoutAnimation?: boolean;
  applyPageMargin?: boolean;
}

export function OverlayWidget(_props: OverlayProps) {
  return null;
}
