/** Only browsers need props for the keyboard focus. */
export const useSheetFocus = (_isInFront: boolean) => ({});
