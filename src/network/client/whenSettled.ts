import type { RootState } from '@/app/store/store';
import { whenInState } from '@/platform/store/storeRef';
import type { CallFailure } from './CallRequest';

export interface Outcome<Data> {
  data?: Data;
  error?: CallFailure;
}

interface Call {
  requestId: string;
  reset: () => void;
}

interface CallState<Data> {
  isLoading: boolean;
  data?: Data;
  error?: unknown;
}

/**
 * The outcome of a call as the state has it, where an answer is deciphered and its session taken
 * up. It also comes when the screen that made the call is gone.
 */
export async function whenSettled<Data>(
  call: Call,
  select: (key: {
    requestId: string;
    fixedCacheKey: undefined;
  }) => (state: RootState) => CallState<Data>,
): Promise<Outcome<Data>> {
  const read = select({ requestId: call.requestId, fixedCacheKey: undefined });
  const { data, error } = await whenInState((state) => {
    const result = read(state);
    return result.isLoading ? undefined : result;
  });
  call.reset();
  return { data, error: error as CallFailure | undefined };
}
