/** The receipt covers the page, has shrunk to a strip at its top, or is fading between the two. */
export type ReceiptShape = 'EXPANDED' | 'COLLAPSING' | 'COLLAPSED' | 'EXPANDING';

export type ReceiptEvent =
  /** The receipt has been shown long enough, or the user drags it up. */
  | 'COLLAPSE'
  /** The user taps the strip or drags it down. */
  | 'EXPAND'
  /** The running fade has ended. */
  | 'FADED'
  /**
   * The user shares the receipt. It stays open until `RELEASE`, because a picture of it is taken.
   */
  | 'HOLD'
  | 'RELEASE';

export interface ReceiptState {
  shape: ReceiptShape;
  /** How long the next fade takes, in milliseconds. */
  animationDuration: number;
  isHeld: boolean;
  /** Whether the receipt has to shrink as soon as it is released. */
  isCollapseDue: boolean;
}

export const openReceipt: ReceiptState = {
  shape: 'EXPANDED',
  animationDuration: 400,
  isHeld: false,
  isCollapseDue: false,
};

/** The next shape for each event. If there is none, the shape stays. */
const changes: Record<ReceiptShape, Partial<Record<ReceiptEvent, ReceiptShape>>> = {
  EXPANDED: { COLLAPSE: 'COLLAPSING' },
  // `HOLD` brings the receipt back, because the picture must not show it half faded.
  COLLAPSING: { FADED: 'COLLAPSED', HOLD: 'EXPANDING' },
  COLLAPSED: { EXPAND: 'EXPANDING' },
  EXPANDING: { FADED: 'EXPANDED', COLLAPSE: 'COLLAPSING' },
};

export function receiptReducer(state: ReceiptState, event: ReceiptEvent): ReceiptState {
  if (event === 'COLLAPSE' && state.isHeld) {
    return { ...state, isCollapseDue: true };
  }
  if (event === 'RELEASE') {
    const released = { ...state, isHeld: false, isCollapseDue: false };
    return state.isCollapseDue ? receiptReducer(released, 'COLLAPSE') : released;
  }
  const shape = changes[state.shape][event] ?? state.shape;
  return {
    shape,
    animationDuration: durations[shape] ?? state.animationDuration,
    isHeld: state.isHeld || event === 'HOLD',
    isCollapseDue: state.isCollapseDue || (event === 'HOLD' && state.shape === 'COLLAPSING'),
  };
}

/**
 * The duration of the next fade from here. A fade that is interrupted goes back at its own speed.
 */
const durations: Partial<Record<ReceiptShape, number>> = { EXPANDED: 400, COLLAPSED: 250 };

/** The page below can be scrolled only while the receipt is a strip. */
export const mayScroll = (shape: ReceiptShape) => shape === 'COLLAPSED';

export const isFading = (shape: ReceiptShape) => shape === 'COLLAPSING' || shape === 'EXPANDING';

/** The end values of a fade: how far the receipt has faded out, and the scale of its card. */
export function targetsOf(shape: ReceiptShape): { progress: number; scale: number } {
  return shape === 'COLLAPSING' || shape === 'COLLAPSED'
    ? { progress: 1, scale: 1.2 }
    : { progress: 0, scale: 1 };
}
