export interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Size {
  width: number;
  height: number;
}

export interface TooltipPlacement {
  /** "top" or "bottom". Any other text means below the anchor. */
  verticalPosition?: string;
  /** "left" or "right": where the box extends from the anchor. Otherwise it is centred on it. */
  horizontalPosition?: string;
  /** Moves the box down. */
  verticalShift?: number;
}

/** Between the anchor and the box. A box below also keeps clear of the finger on its anchor. */
const GAP_ABOVE = 8;
const GAP_BELOW = 48;
/** Left free at each edge of the window. */
const MARGIN = 8;

/** Where a box of the given size stands by its anchor, always inside the window. */
export function placeTooltip(anchor: Frame, box: Size, window: Size, placement: TooltipPlacement) {
  const { verticalPosition, horizontalPosition, verticalShift = 0 } = placement;
  const top =
    verticalPosition === 'top'
      ? anchor.y - GAP_ABOVE - box.height
      : anchor.y + anchor.height + GAP_BELOW;
  const centred = anchor.x + (anchor.width - box.width) / 2;
  const left =
    { left: anchor.x + anchor.width - box.width, right: anchor.x }[horizontalPosition ?? ''] ??
    centred;
  return {
    top: inside(top + verticalShift, window.height - box.height),
    left: inside(left, window.width - box.width),
  };
}

function inside(start: number, room: number): number {
  return Math.max(MARGIN, Math.min(start, room - MARGIN));
}
