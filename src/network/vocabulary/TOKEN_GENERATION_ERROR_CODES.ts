import { sameText } from '@/platform/text/sameText';

/** Why the backend made no NPCI token of a challenge. After each, the app sends a new one. */
export const TOKEN_GENERATION_ERROR_CODES = sameText(
  'INVALID_TOKEN_CHALLENGE',
  'DEVICE_FINGERPRINT_MISMATCH1',
);
export type TOKEN_GENERATION_ERROR_CODES = keyof typeof TOKEN_GENERATION_ERROR_CODES;
