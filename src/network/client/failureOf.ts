import { parseOr } from '@/platform/json/parseOr';
import type { CallFailure } from './CallRequest';

/** What an attempt failed with: a text, a refused response or an error. */
export async function failureOf(refusal: unknown): Promise<CallFailure> {
  return {
    status: refusal instanceof SyntaxError ? 'PARSING_ERROR' : 'FETCH_ERROR',
    error: isResponse(refusal) ? await textOf(refusal) : String(refusal),
  };
}

/** The phone's own responses are no instances of the global class. */
export function isResponse(refusal: unknown): refusal is Response {
  return typeof refusal === 'object' && refusal !== null && 'headers' in refusal;
}

/** Failures are reported as events, so a session that came with the refusal is left out. */
async function textOf(response: Response): Promise<string> {
  const text = await response.text().catch(() => '');
  return text.includes('"SESSION"')
    ? JSON.stringify({ ...parseOr<object>(text, {}), SESSION: undefined })
    : text;
}
