import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { PageResponse } from '@/network/wire/page';
import { userSignedOut } from '@/session/session';

interface HomepageCopy {
  page: PageResponse;
  /** Epoch milliseconds. */
  updatedAt: number;
  softTtl: number;
  hardTtl: number;
  backTtl: number;
}

/** The home page as it was last shown, so that a start has it at once. */
type HomepageCacheState = Partial<HomepageCopy>;

const initialState: HomepageCacheState = {};

export const HomepageCacheSlice = createSlice({
  name: 'HomepageCache',
  initialState,
  reducers: {
    updateHomePageCache: (state, { payload }: PayloadAction<HomepageCopy | undefined>) =>
      payload ? { ...state, ...payload } : state,
    /** For a copy that can't be drawn: the next start would fail on it, too. */
    dropHomepageCopy: () => initialState,
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});

export const { updateHomePageCache, dropHomepageCopy } = HomepageCacheSlice.actions;
