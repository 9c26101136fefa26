import { Aapi } from '@/network/client/Aapi';
import { dispatch, whenInState } from '@/platform/store/storeRef';

import type { CallFailure } from '@/network/client/CallRequest';
import type { PageFetchArgs } from '@/network/wire/PageFetchArgs';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';

export interface PageAnswer {
  data?: ResponseEnvelope<PageResponse>;
  error?: CallFailure;
}

/**
 * Fetches a page for a screen that may be gone, or want another page, when the answer comes. The
 * answer is taken from the state: there it is deciphered, and its session taken up.
 */
export async function requestPage(args: PageFetchArgs): Promise<PageAnswer> {
  const call = dispatch(Aapi.endpoints.fetchPage.initiate(args));
  const select = Aapi.endpoints.fetchPage.select({
    requestId: call.requestId,
    fixedCacheKey: undefined,
  });
  const { data, error } = await whenInState((state) => {
    const result = select(state);
    return result.isLoading ? undefined : result;
  });
  call.reset();
  return { data, error: error as CallFailure | undefined };
}
