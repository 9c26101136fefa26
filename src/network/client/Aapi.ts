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
import { fetchPage } from './fetchPage';
import { getUserState } from './getUserState';
import { runEndpoint } from './runEndpoint';

/**
 * The app's one client of its backend. A trigger's promise brings the answer as it was received; the
 * state that the hooks give has passed the middlewares.
 *
 * To the library every endpoint is a mutation: pages have caches of their own, and each view follows
 * the call that it made itself. Outside a view a call is started by
 * `dispatch(Aapi.endpoints.apiCall.initiate(args, { track: false }))`, and the store keeps nothing
 * of it.
 */
export const Aapi = createApi({
  reducerPath: 'aapi',
  baseQuery: fakeBaseQuery<CallFailure>(),
  endpoints: (build) => ({
    fetchPage: build.mutation({ queryFn: runEndpoint(fetchPage) }),
    apiCall: build.mutation({ queryFn: runEndpoint(apiCall) }),
    getUserState: build.mutation({ queryFn: runEndpoint(getUserState) }),
    /** Asks once whether something that the server works on has finished. */
    hasStateChanged: build.mutation({
      queryFn: runEndpoint<StatusCall, ResponseEnvelope<PollingStatusResponse>>({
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
    /** Downloads a file: its bytes (an `ArrayBuffer`) when the server marks the answer as one. */
    getBlobData: build.mutation({
      queryFn: runEndpoint<ServerNamedCall, unknown>({
        request: ({ url = '', method, payload }) => ({ url, method, body: payload }),
      }),
    }),
    /** Asks which text messages to read and upload. */
    getSmsMetadata: build.mutation({
      queryFn: runEndpoint<void, SmsMetadataResponse>({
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

/** A call whose address the server gave. */
interface ServerNamedCall {
  /** Path below the API origin. */
  url?: string;
  method?: string;
  /** The body. */
  payload?: unknown;
}

interface StatusCall extends ServerNamedCall {
  /** Query parameters. */
  params?: Record<string, unknown>;
}

/** Ends the loading state of a call whose result is held back; its view gets no data. */
export function endWithoutAnswer({ requestId }: { requestId: string }): UnknownAction {
  return Aapi.internalActions.removeMutationResult({ requestId });
}

/**
 * The outcome of a call as the state has it, where an answer is deciphered and its session taken
 * up. It also comes when the screen that made the call is gone.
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
