/** The texts under the dots. */
export const MPINValidationErrors = {
  INCORRECT_PIN: 'Incorrect App PIN',
  TOO_MANY_ATTEMPTS: 'All Attempts Exhausted, retry later',
  NO_INTERNET: 'No Internet Connection',
  DUPLICATE_PIN: "New App PIN can't be same as Old App PIN",
  /** The time of the unlocking follows. */
  TOO_MANY_INCORRECT_ATTEMPTS: 'Too many incorrect login attempts, try again after',
  NOT_STORED: 'Your App PIN could not be saved, please try again',
} as const;
