/**
 * After a touch, browsers also send mouse events, to whatever is at that place by then. Only the
 * touch itself counts here.
 */
export const whenTouched = (onTouch: () => void) => ({ onPointerDown: onTouch });
