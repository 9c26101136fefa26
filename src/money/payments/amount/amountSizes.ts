import { tesselDimension } from '@/designsystem/tokens/sizes';
import { windowHeight } from '@/platform/system/windowSize';

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/** Amounts with more characters than this are shown in a smaller size. */
const FULL_SIZE_LENGTH = 5;

const isHighWindow = windowHeight > 750;
const fullSize = {
  amount: normalizeHorizontal(isHighWindow ? 72 : 60),
  symbol: normalizeHorizontal(isHighWindow ? 40 : 30),
};

/**
 * The sizes with which an amount of `length` characters and its currency symbol fit into one line.
 */
export function amountSizes(length: number) {
  const excess = length - FULL_SIZE_LENGTH;
  return {
    amount: getDynamicFontSize(fullSize.amount, 4 * excess),
    symbol: getDynamicFontSize(fullSize.symbol, 1.8 * excess),
    symbolMargin: getDynamicMarginBottom(fullSize.symbol, length),
  };
}

/** Reduces a size, but never to less than half. */
export function getDynamicFontSize(initialSize: number, reduction: number): number {
  return reduction > 0 ? Math.max(initialSize - reduction, initialSize / 2) : initialSize;
}

/** The margin that puts the currency symbol on the same line as the digits. */
export function getDynamicMarginBottom(initialSize: number, length: number): number {
  if (length <= FULL_SIZE_LENGTH) {
    return normalizeVertical(12);
  }
  const size = getDynamicFontSize(initialSize, 1.2 * (length - FULL_SIZE_LENGTH));
  return (12 * size) / ((40 * length) / FULL_SIZE_LENGTH);
}
