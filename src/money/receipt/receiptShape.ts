/** Open over the page, shrunk to a strip at its top, or on the way between the two. */
export type ReceiptShape = 'EXPANDED' | 'COLLAPSING' | 'COLLAPSED' | 'EXPANDING';

export type ReceiptEvent =
  /** Its time is up, or the user drags it upwards. */
  | 'COLLAPSE'
  /** The user taps on the strip or drags it down. */
  | 'EXPAND'
  /** The fade under way has reached its end. */
  | 'FADED'
  /** A picture of it is taken, from the request until that has been shared. */
  | 'HOLD'
  | 'RELEASE';

export interface ReceiptState {
  shape: ReceiptShape;
  /** Milliseconds that a fade takes which starts now. */
  animationDuration: number;
  isHeld: boolean;
  /** It was to shrink while it was held. */
  isDue: boolean;
}

export const openReceipt: ReceiptState = {
  shape: 'EXPANDED',
  animationDuration: 400,
  isHeld: false,
  isDue: false,
};

/** What each event makes of each shape; none: it stays. */
const changes: Record<ReceiptShape, Partial<Record<ReceiptEvent, ReceiptShape>>> = {
  EXPANDED: { COLLAPSE: 'COLLAPSING' },
  // The picture would be taken of a receipt that is about to go.
  COLLAPSING: { FADED: 'COLLAPSED', HOLD: 'EXPANDING' },
  COLLAPSED: { EXPAND: 'EXPANDING' },
  EXPANDING: { FADED: 'EXPANDED', COLLAPSE: 'COLLAPSING' },
};

export function receiptReducer(state: ReceiptState, event: ReceiptEvent): ReceiptState {
  if (event === 'COLLAPSE' && state.isHeld) {
    return { ...state, isDue: true };
  }
  if (event === 'RELEASE') {
    const released = { ...state, isHeld: false, isDue: false };
    return state.isDue ? receiptReducer(released, 'COLLAPSE') : released;
  }
  const shape = changes[state.shape][event] ?? state.shape;
  return {
    shape,
    animationDuration: durations[shape] ?? state.animationDuration,
    isHeld: state.isHeld || event === 'HOLD',
    isDue: state.isDue || (event === 'HOLD' && state.shape === 'COLLAPSING'),
  };
}

/** It comes back faster than it goes. An interrupted fade turns round at its own pace. */
const durations: Partial<Record<ReceiptShape, number>> = { EXPANDED: 400, COLLAPSED: 250 };

/** The page below scrolls only under the strip. */
export const mayScroll = (shape: ReceiptShape) => shape === 'COLLAPSED';

export const isFading = (shape: ReceiptShape) => shape === 'COLLAPSING' || shape === 'EXPANDING';

/** How far the receipt is gone, and how large its card is then. */
export function targetsOf(shape: ReceiptShape): { progress: number; scale: number } {
  return shape === 'COLLAPSING' || shape === 'COLLAPSED'
    ? { progress: 1, scale: 1.2 }
    : { progress: 0, scale: 1 };
}
