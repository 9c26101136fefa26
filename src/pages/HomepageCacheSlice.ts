import { createSlice } from '@reduxjs/toolkit';

import type { PageResponse } from '@/network/wire/PageResponse';

/** The home page as it was last shown, so that a start has it at once. */
export interface HomepageCacheState {
  page?: PageResponse;
  updatedAt?: number;
  softTtl?: number;
  hardTtl?: number;
  backTtl?: number;
}

const initialState: HomepageCacheState = {};

export const HomepageCacheSlice = createSlice({
  name: 'HomepageCache',
  initialState,
  reducers: {},
});
