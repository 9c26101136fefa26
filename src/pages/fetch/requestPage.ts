import { Aapi } from '@/network/client/Aapi';
import { whenSettled, type Outcome } from '@/network/client/whenSettled';
import type { PageFetchArgs } from '@/network/wire/PageFetchArgs';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import { dispatch } from '@/platform/store/storeRef';

export type PageAnswer = Outcome<ResponseEnvelope<PageResponse>>;

/** Fetches a page for a screen that may be gone, or want another page, when the answer comes. */
export function requestPage(args: PageFetchArgs): Promise<PageAnswer> {
  const { initiate, select } = Aapi.endpoints.fetchPage;
  return whenSettled(dispatch(initiate(args)), select);
}
