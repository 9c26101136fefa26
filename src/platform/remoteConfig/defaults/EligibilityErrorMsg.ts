/** Why a paying account cannot be chosen. */
export const EligibilityErrorMsg = Object.freeze({
  REJECT_CC: "Merchant doesn't accept credit card",
  NOT_ELIGIBLE_CC: 'Unable to pay via this mode',
  NOT_ACCEPTABLE: 'Not accepting payment via Credit Card',
  THRESHOLD_CC_UNDER_2k: 'Amount should not be greater than 2000 for this transaction',
  BANK_DOWN_MSG: 'Bank is facing high payment failures. Usually back in 30 minutes.',
  UPI_NOT_SET: 'UPI PIN is not set for this account.',
});

/**
 * Keeps the keys of the built-in messages but widens each value to string, so other wording fits
 * the type. A key added to the constant becomes required here, and objects of this type must then
 * supply it too.
 */
export type EligibilityErrorMsg = Readonly<Record<keyof typeof EligibilityErrorMsg, string>>;

/** The tags on such accounts. */
export const EligibilityTagErrorMsg = Object.freeze({
  LOW_SUCCESS_RATE: 'Bank is down',
  MEDIUM_SUCCESS_RATE: 'Low Success',
  DISABLE_TEXT: 'Not Eligible',
  NOT_ACCEPTING: 'Not Accepting',
});
