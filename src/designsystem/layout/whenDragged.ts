/** Of a list: what tells that the user begins to move it. */
export const whenDragged = (onBegin: () => void) => ({ onScrollBeginDrag: onBegin });
