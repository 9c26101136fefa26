import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { PageResponse } from '@/network/wire/page';
import { userSignedOut } from '@/session/session';

interface HomepageCopy {
  page: PageResponse;
  /** When the app received the page, in epoch milliseconds. */
  updatedAt: number;
  softTtl: number;
  hardTtl: number;
  backTtl: number;
}

/**
 * The last copy of the home page. This slice outlives the process, so the next start can show the
 * home page at once.
 */
type HomepageCacheState = Partial<HomepageCopy>;

const initialState: HomepageCacheState = {};

export const HomepageCacheSlice = createSlice({
  name: 'HomepageCache',
  initialState,
  reducers: {
    updateHomePageCache: (state, { payload }: PayloadAction<HomepageCopy | undefined>) =>
      payload ? { ...state, ...payload } : state,
    /** Deletes a copy that can't be drawn. Otherwise the next start would fail to draw it, too. */
    dropHomepageCopy: () => initialState,
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});

export const { updateHomePageCache, dropHomepageCopy } = HomepageCacheSlice.actions;
