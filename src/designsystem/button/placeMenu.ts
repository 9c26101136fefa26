interface Size {
  width: number;
  height: number;
}

/** However short its entries. */
export const leastMenuSize: Size = { width: 128, height: 48 };

const GAP = 2;
/** Left free at each edge of the window. */
const MARGIN = 8;

/**
 * A menu begins level with its button and ends just left of it. Where a part of it would lie outside
 * the window, it moves inwards. Distances from the window's edges.
 */
export function placeMenu(button: { left: number; top: number }, menu: Size, window?: Size) {
  if (!window) {
    return { top: button.top, right: 0 };
  }
  return {
    top: Math.max(0, Math.min(button.top, window.height - menu.height - MARGIN)),
    right: Math.max(
      0,
      Math.min(window.width - button.left + GAP, window.width - menu.width - MARGIN),
    ),
  };
}
