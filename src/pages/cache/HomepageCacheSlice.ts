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
interface HomepageCacheState extends Partial<HomepageCopy> {
  /** How often the cache was emptied in this run, for work that began before. */
  resets: number;
}

const initialState: HomepageCacheState = { resets: 0 };

export const HomepageCacheSlice = createSlice({
  name: 'HomepageCache',
  initialState,
  reducers: {
    updateHomePageCache: (state, { payload }: PayloadAction<HomepageCopy | undefined>) =>
      payload ? { ...state, ...payload } : state,
    /** For a copy that can't be drawn: the next start would fail on it, too. */
    dropHomepageCopy: ({ resets }) => ({ resets }),
  },
  extraReducers: (builder) => {
    // Page answers that were asked for before this are dropped.
    builder.addCase(userSignedOut, ({ resets }) => ({ resets: resets + 1 }));
  },
});

export const { updateHomePageCache, dropHomepageCopy } = HomepageCacheSlice.actions;
