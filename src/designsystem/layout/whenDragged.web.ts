/** In a browser, React Native's lists don't report drags, and a mouse wheel scrolls them too. */
export const whenDragged = (onBegin: () => void) => ({ onTouchMove: onBegin, onWheel: onBegin });
