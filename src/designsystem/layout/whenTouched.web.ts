/** A browser follows a touch up with a mouse event, for whatever lies there by then. */
export const whenTouched = (onTouch: () => void) => ({ onPointerDown: onTouch });
