/** Keys of the error texts of the UPI Lite auto-load amount editor. */
export const EditFormErrorMessageKey = {
  TriggerAmountExceedsThresholdMaxError: 'triggerAmountExceedsThresholdMaxError',
  TriggerAmountBelowMinError: 'triggerAmountBelowMinError',
  TriggerAndCombinedAmountExceedsMaxError: 'triggerAndCombinedAmountExceedsMaxError',
  LoadAmountExceedsMaxError: 'loadAmountExceedsMaxError',
  LoadAmountBelowMinError: 'loadAmountBelowMinError',
  LoadAndCombinedAmountExceedsMaxError: 'loadAndCombinedAmountExceedsMaxError',
} as const;

export type EditFormErrorMessageKey =
  (typeof EditFormErrorMessageKey)[keyof typeof EditFormErrorMessageKey];
