/**
 * The signed-in user's session. Answers carry it whole or in part, and even as `{}`: a missing flag
 * counts as false, a missing text as unknown.
 */
export interface Session {
  isLoggedIn?: boolean;
  isUPISessionActive?: boolean;
  /** "IGNORE": the app keeps the session that it holds. */
  upiSessionPolicy?: string;
  accountId?: string;
  /** Access token, sent back as the header "at". */
  at?: string;
  /** Refresh token, sent only when the server asks for it. */
  rt?: string;
  mobileNumber?: string;
  firstName?: string;
  lastName?: string;
  email?: string;
  /** Attributes of the user for analytics; null ones are not reported. */
  tracking?: Record<string, unknown>;
  twoFa?: boolean;
  ts?: number;
  orbanaFirstUser?: boolean;
}
