import { createApi, fakeBaseQuery } from '@reduxjs/toolkit/query/react';
import { apiCall } from './apiCall';
import type { CallFailure } from './CallRequest';
import { fetchPage } from './fetchPage';
import { getBlobData } from './getBlobData';
import { getSmsMetadata } from './getSmsMetadata';
import { getUserState } from './getUserState';
import { hasStateChanged } from './hasStateChanged';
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
    hasStateChanged: build.mutation({ queryFn: runEndpoint(hasStateChanged) }),
    getBlobData: build.mutation({ queryFn: runEndpoint(getBlobData) }),
    getSmsMetadata: build.mutation({ queryFn: runEndpoint(getSmsMetadata) }),
  }),
});

export const {
  useFetchPageMutation: useLazyFetchPageQuery,
  useApiCallMutation,
  useGetUserStateMutation: useLazyGetUserStateQuery,
  useHasStateChangedMutation,
  useGetBlobDataMutation,
} = Aapi;
