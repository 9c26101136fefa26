/** Props for a view that call `onTouch` when a finger touches the view or anything in it. */
export const whenTouched = (onTouch: () => void) => ({
  onStartShouldSetResponderCapture: () => {
    onTouch();
    return false;
  },
});
