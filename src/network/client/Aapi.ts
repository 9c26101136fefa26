import type { UnknownAction } from '@reduxjs/toolkit';
import { createApi, fakeBaseQuery } from '@reduxjs/toolkit/query/react';
import type { RootState } from '@/app/store';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { PollingStatusResponse } from '@/network/wire/polling';
import type { SmsMetadataResponse } from '@/network/wire/sms';
import { newId } from '@/platform/chance';
import { whenInState } from '@/platform/storeRef';
import { apiCall } from './apiCall';
import { SMS_PLAN_PATH } from './apiPaths';
import type { CallFailure } from './dynamicBaseQuery';
import { createQueryFn } from './endpoint';
import { fetchPage } from './fetchPage';
import { getUserState } from './getUserState';

/**
 * Makes all calls to the backend. The promise of a call resolves to the answer as it was received,
 * while the state that the hooks return has been processed by the middlewares.
 *
 * All endpoints are mutations, because pages have caches of their own, and each view follows only
 * the call that it made itself. Code outside of views starts a call with
 * `dispatch(Aapi.endpoints.apiCall.initiate(args, { track: false }))`. The store doesn't keep the
 * result of such a call.
 */
export const Aapi = createApi({
  reducerPath: 'aapi',
  baseQuery: fakeBaseQuery<CallFailure>(),
  endpoints: (build) => ({
    fetchPage: build.mutation({ queryFn: createQueryFn(fetchPage) }),
    apiCall: build.mutation({ queryFn: createQueryFn(apiCall) }),
    getUserState: build.mutation({ queryFn: createQueryFn(getUserState) }),
    /** Asks once whether an operation on the server has finished. */
    hasStateChanged: build.mutation({
      queryFn: createQueryFn<StatusCall, ResponseEnvelope<PollingStatusResponse>>({
        request: ({ url = '', method, params, payload }) => ({
          url,
          method,
          params,
          body: payload,
          headers: { 'x-request-id': newId() },
        }),
        report: { subType: 'HAS_USER_STATE_CHANGED', when: 'ended' },
      }),
    }),
    /** Downloads a file. The result is an `ArrayBuffer` if the server sends it as binary data. */
    getBlobData: build.mutation({
      queryFn: createQueryFn<ServerNamedCall, unknown>({
        request: ({ url = '', method, payload }) => ({ url, method, body: payload }),
      }),
    }),
    /** Asks which text messages to read and upload. */
    getSmsMetadata: build.mutation({
      queryFn: createQueryFn<void, SmsMetadataResponse>({
        request: () => ({ url: SMS_PLAN_PATH }),
        answerOf: (body) => (body as ResponseEnvelope<SmsMetadataResponse> | null)?.RESPONSE ?? {},
      }),
    }),
  }),
});

export const {
  useFetchPageMutation: useLazyFetchPageQuery,
  useApiCallMutation,
  useGetUserStateMutation: useLazyGetUserStateQuery,
  useHasStateChangedMutation,
  useGetBlobDataMutation,
} = Aapi;

/** A call to a path that came from the server. */
interface ServerNamedCall {
  /** Path below the API origin. */
  url?: string;
  method?: string;
  /** The request body. */
  payload?: unknown;
}

interface StatusCall extends ServerNamedCall {
  /** Query parameters. */
  params?: Record<string, unknown>;
}

/**
 * Ends the loading state of a call whose answer is held back. The view of the call gets no data.
 */
export function endWithoutAnswer({ requestId }: { requestId: string }): UnknownAction {
  return Aapi.internalActions.removeMutationResult({ requestId });
}

/**
 * Waits for the outcome of a call in the state. By then, the answer has been decrypted and its
 * session stored. This also works after the screen that made the call has closed.
 */
export async function whenSettled<Data>(
  call: { requestId: string; reset: () => void },
  select: (key: {
    requestId: string;
    fixedCacheKey: undefined;
  }) => (state: RootState) => { isLoading: boolean; data?: Data; error?: unknown },
): Promise<Outcome<Data>> {
  const read = select({ requestId: call.requestId, fixedCacheKey: undefined });
  const { data, error } = await whenInState((state) => {
    const result = read(state);
    return result.isLoading ? undefined : result;
  });
  call.reset();
  return { data, error: error as CallFailure | undefined };
}

export interface Outcome<Data> {
  data?: Data;
  error?: CallFailure;
}
