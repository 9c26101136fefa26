/** Of a view: what tells that a finger comes down on it or on what it holds. */
export const whenTouched = (onTouch: () => void) => ({
  onStartShouldSetResponderCapture: () => {
    onTouch();
    return false;
  },
});
