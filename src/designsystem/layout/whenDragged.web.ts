/** The toolkit's lists tell of no drags in a browser, where a wheel moves them too. */
export const whenDragged = (onBegin: () => void) => ({ onTouchMove: onBegin, onWheel: onBegin });
