/** Points, and points per millisecond; downwards is positive. */
interface Drag {
  dy: number;
  vy: number;
}

const CLOSING_DISTANCE = 100;
const CLOSING_SPEED = 1.5;

/** A finger at rest still trembles a little. */
export function isDrag({ dy }: Drag): boolean {
  return Math.abs(dy) > 1;
}

/** Whether a sheet let go after this drag closes; otherwise it springs back. */
export function closesSheet({ dy, vy }: Drag): boolean {
  return dy > CLOSING_DISTANCE || vy > CLOSING_SPEED;
}
