// Sent by the app
/** The NPCI library's challenge for a new token, and its type. */
export const X_NPCI_TOKEN_CHALLENGE = 'x-npci-token-challenge';
export const X_NPCI_CHALLENGE_TYPE = 'x-npci-challenge-type';
export const X_NPCI_TOKEN_PRESENT = 'x-npci-token-present';
/** Asks for a new key. */
export const X_NPCI_GENERATE_KEY = 'x-npci-generate-key';
export const X_IS_UPI_LITE_SUPPORTED = 'x-is-upi-lite-supported';
export const X_IS_UPI_LITE_BOUND = 'x-is-upi-lite-bound';
export const X_IS_UPI_LITE_SYNC_REQUIRED = 'x-is-upi-lite-sync-required';
export const X_UPI_LITE_BALANCE = 'x-upi-lite-balance';
/**
 * For actions with hybrid encryption: whether the body is encrypted, the encrypted password, and
 * the id of the public key that encrypted the password.
 */
export const X_REQUEST_ENCRYPTED = 'x-request-encrypted';
export const X_ENCRYPTED_PASSWORD = 'x-encrypted-password';
export const X_ENCRYPTION_KEY_ID = 'x-encryption-key-id';

// Sent by the backend
/** Expiries are in epoch milliseconds. */
export const X_NPCI_TOKEN = 'x-npci-token';
export const X_NPCI_TOKEN_EXPIRY = 'x-npci-token-expiry';
/** The number under which the app registers with the NPCI library. */
export const X_NPCI_MOBILE_NUMBER = 'x-npci-mobile-number';
export const X_NPCI_KEY = 'x-npci-key';
export const X_NPCI_KEY_EXPIRY = 'x-npci-key-expiry';
export const X_NPCI_TOKEN_GENERATION_ERRORED = 'x-npci-token-generation-errored';
export const X_NPCI_KEY_GENERATION_ERRORED = 'x-npci-key-generation-errored';

// Sent by both, with a symmetrically encrypted body
export const X_DECX_TYPE = 'x-decx-type';
export const X_DECX_OFFSET = 'x-decx-offset';
