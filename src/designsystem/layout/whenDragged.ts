/** Props for a list that call `onBegin` when the user starts to scroll it. */
export const whenDragged = (onBegin: () => void) => ({ onScrollBeginDrag: onBegin });
