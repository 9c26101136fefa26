import type { UnknownAction } from '@reduxjs/toolkit';
import { Aapi } from './Aapi';

/** Ends the loading state of a call whose result is held back; its view gets no data. */
export function endWithoutAnswer({ requestId }: { requestId: string }): UnknownAction {
  return Aapi.internalActions.removeMutationResult({ requestId });
}
