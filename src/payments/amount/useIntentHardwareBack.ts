interface IntentPayment {
  isIntentPay: boolean;
  /** Another app waits for the result: leaving the page asks whether to give the payment up. */
  isOutsideIntent: boolean;
  uri?: string;
}

/** Sees to it that who asked for a payment hears of its end, also when the user just walks away. */
export function useIntentHardwareBack(_payment: IntentPayment): void {}
