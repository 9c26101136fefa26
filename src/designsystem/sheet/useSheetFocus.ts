/** Only in a browser do keys need it. */
export const useSheetFocus = (_isInFront: boolean) => ({});
