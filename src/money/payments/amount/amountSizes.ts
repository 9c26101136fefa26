import { tesselDimension } from '@/designsystem/tokens/sizes';
import { windowHeight } from '@/platform/system/windowSize';

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/** An amount of this many characters is shown in full size, a longer one gets smaller. */
const FULL_SIZE_LENGTH = 5;

const isHighWindow = windowHeight > 750;
const fullSize = {
  amount: normalizeHorizontal(isHighWindow ? 72 : 60),
  symbol: normalizeHorizontal(isHighWindow ? 40 : 30),
};

/** The sizes in which an amount of so many characters and the symbol before it fit their line. */
export function amountSizes(length: number) {
  const excess = length - FULL_SIZE_LENGTH;
  return {
    amount: getDynamicFontSize(fullSize.amount, 4 * excess),
    symbol: getDynamicFontSize(fullSize.symbol, 1.8 * excess),
    symbolMargin: getDynamicMarginBottom(fullSize.symbol, length),
  };
}

/** Never below half of the full size. */
export function getDynamicFontSize(initialSize: number, reduction: number): number {
  return reduction > 0 ? Math.max(initialSize - reduction, initialSize / 2) : initialSize;
}

/** Has the symbol stand on the line of the digits. */
export function getDynamicMarginBottom(initialSize: number, length: number): number {
  if (length <= FULL_SIZE_LENGTH) {
    return normalizeVertical(12);
  }
  const size = getDynamicFontSize(initialSize, 1.2 * (length - FULL_SIZE_LENGTH));
  return (12 * size) / ((40 * length) / FULL_SIZE_LENGTH);
}
