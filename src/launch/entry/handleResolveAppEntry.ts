import type { AppEntryMeta } from '@/session/AuthSlice';
import { showEntryLoader } from './entryLoader';
import { resolveIntent } from './resolveIntent';

/** Begins what an entry with an address asks for: a payment at once, all else after the server. */
export function handleResolveAppEntry(
  { requestContext }: AppEntryMeta,
  isUPIActive: boolean,
): void {
  if (!requestContext) {
    return;
  }
  if (isUPIActive && requestContext.appEntryRequestType === 'INTENT_PAY') {
    resolveIntent(requestContext.entryRequestURL ?? '');
  } else {
    showEntryLoader();
  }
}
