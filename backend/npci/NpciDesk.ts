import type { TOKEN_GENERATION_ERROR_CODES } from '@/network/vocabulary/TOKEN_GENERATION_ERROR_CODES';

/** How the backend answers the app's requests for NPCI secrets. */
export interface NpciDesk {
  /** Milliseconds for which a new token or key holds. */
  lifetime: number;
  /** Refuses tokens, or keys, with this code. */
  tokenError?: TOKEN_GENERATION_ERROR_CODES;
  keyError?: string;
}

const DAY = 24 * 60 * 60_000;

export function createNpciDesk(): NpciDesk {
  return { lifetime: DAY };
}
