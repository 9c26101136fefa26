import { createApi, fakeBaseQuery } from '@reduxjs/toolkit/query/react';

/** The backend's client; its endpoints are injected by their own files. */
export const Aapi = createApi({
  reducerPath: 'aapi',
  baseQuery: fakeBaseQuery(),
  endpoints: () => ({}),
});
