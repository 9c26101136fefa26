import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { useSelector } from 'react-redux';
import type { RootState } from '@/app/store';
import type { SnackbarData } from '@/designsystem/feedback/Snackbar';
import type { ApiCallArgs } from '@/network/wire/actionCall';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { NetworkTimeoutConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import { sameText } from '@/platform/text/sameText';

/** The kinds of the full-screen loader. */
export const LottieLoaderSource = {
  SIMBinding: 'SIMBinding',
  PAGE_LOADER: 'loader',
  PAGINATION_LOADER: 'pagination-loader',
  TXN_PROCESSING_LOADER: 'TXN_PROCESSING_LOTTIE',
} as const;
export type LottieLoaderSource = (typeof LottieLoaderSource)[keyof typeof LottieLoaderSource];

/** What the full-screen loader draws. */
export interface LottieLoaderState {
  source?: LottieLoaderSource;
  /** Shown while an entry waits for its landing page. */
  isEntryLoader?: boolean;
  /** Leaves room for the bottom tabs. */
  displayBottomTab?: boolean;
}

/** The last page whose fetch failed, kept for a retry with a longer time-out. */
export interface FailedPage extends Pick<
  PageRouteParams,
  'url' | 'requestContext' | 'requestParams' | 'refreshPage' | 'screenType'
> {
  route?: string;
  exponentialBackoffFactor?: number;
}

interface ListOffset {
  offset: number;
  animated: boolean;
}

/** The small shared state of the interface. */
interface UiContextState {
  snackbar?: SnackbarData;
  lottieLoader?: LottieLoaderState;
  genericNavBarScrollState: { isCollapsed: boolean };
  pageErrorOrTimeoutState?: FailedPage;
  /** The last action call that failed on the network, kept to be run again. */
  actionErrorOrTimeoutState?: { action: ApiCallArgs };
  /** A pending scroll request for the list on screen. */
  offsetVirtualizedList?: ListOffset;
  /** The filter form's own state; only forms look inside. */
  filterFormState?: unknown;
}

const initialState: UiContextState = {
  genericNavBarScrollState: { isCollapsed: false },
};

export const UiContextSlice = createSlice({
  name: 'UiContext',
  initialState,
  reducers: {
    triggerSnack: (state, { payload }: PayloadAction<SnackbarData>) => {
      state.snackbar = payload;
    },
    dismissSnack: (state) => {
      delete state.snackbar;
    },
    triggerLottieLoader: (state, { payload }: PayloadAction<LottieLoaderState>) => {
      state.lottieLoader = { ...state.lottieLoader, ...payload };
    },
    dismissLottieLoader: (state) => {
      delete state.lottieLoader;
    },
    dismissEntryLoader: (state) => {
      delete state.lottieLoader;
    },
    setPageTimeoutOrErrorState: (state, { payload }: PayloadAction<FailedPage>) => {
      state.pageErrorOrTimeoutState = payload;
    },
    removePageTimeoutOrErrorState: (state) => {
      delete state.pageErrorOrTimeoutState;
    },
    setActionTimeoutOrErrorState: (state, { payload }: PayloadAction<{ action: ApiCallArgs }>) => {
      state.actionErrorOrTimeoutState = payload;
    },
    removeActionTimeoutOrErrorState: (state) => {
      delete state.actionErrorOrTimeoutState;
    },
    /** Raises the factor of whichever page failed last: `pageUri` only says who asked. */
    updateExponentialBackoffFactor: (
      { pageErrorOrTimeoutState: failedPage },
      { payload }: PayloadAction<{ pageUri: string; timeoutConfigs: NetworkTimeoutConfig }>,
    ) => {
      if (failedPage) {
        const factor = failedPage.exponentialBackoffFactor;
        failedPage.exponentialBackoffFactor = factor
          ? Math.min(factor + 1, payload.timeoutConfigs.EXPONENTIAL_BACKOFF_MAX_FACTOR)
          : 1;
      }
    },
    offsetVirtualizedList: (state, { payload }: PayloadAction<ListOffset | undefined>) => {
      state.offsetVirtualizedList = payload;
    },
    setFilterFormState: (state, { payload }: PayloadAction<unknown>) => {
      state.filterFormState = payload;
    },
    genericNavBarScroll: (state, { payload }: PayloadAction<{ isCollapsed: boolean }>) => {
      state.genericNavBarScrollState = { isCollapsed: payload.isCollapsed };
    },
  },
});

export const {
  triggerSnack,
  dismissSnack,
  triggerLottieLoader,
  dismissLottieLoader,
  dismissEntryLoader,
  setPageTimeoutOrErrorState,
  removePageTimeoutOrErrorState,
  setActionTimeoutOrErrorState,
  removeActionTimeoutOrErrorState,
  updateExponentialBackoffFactor,
  offsetVirtualizedList,
  setFilterFormState,
  genericNavBarScroll,
} = UiContextSlice.actions;

export const selectSnackbar = (state: RootState) => state.UiContext.snackbar;
export const selectLottieLoader = (state: RootState) => state.UiContext.lottieLoader;
export const useLottieLoaderState = () => useSelector(selectLottieLoader);
export const selectOffsetVirtualizedList = (state: RootState) =>
  state.UiContext.offsetVirtualizedList;
export const selectGenericNavBarScroll = (state: RootState) =>
  state.UiContext.genericNavBarScrollState;
export const selectFilterFormState = (state: RootState) => state.UiContext.filterFormState;

export const NavigationAnimationType = sameText('FADE_IN', 'ANIMATE_RIGHT');
export type NavigationAnimationType = keyof typeof NavigationAnimationType;

/** Numbered, and named back by number. */
export enum ScrollDirection {
  UP,
  DOWN,
}
