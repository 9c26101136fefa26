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

/** How the full-screen loader looks while it is shown. */
export interface LottieLoaderState {
  source?: LottieLoaderSource;
  /** The loader covers the app until the server has said which page a launch or a link leads to. */
  isEntryLoader?: boolean;
  /** The loader leaves room for the bottom tabs. */
  displayBottomTab?: boolean;
}

/** The last page that could not be fetched. It is kept for a retry with a longer time-out. */
export interface PageToRetry extends Pick<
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

/** Small pieces of UI state that several screens share. */
interface UiContextState {
  snackbar?: SnackbarData;
  lottieLoader?: LottieLoaderState;
  genericNavBarScrollState: { isCollapsed: boolean };
  pageErrorOrTimeoutState?: PageToRetry;
  /** The last action call that failed on the network. It is kept so that it can be repeated. */
  actionErrorOrTimeoutState?: { action: ApiCallArgs };
  /** A request to scroll the list on screen, until the list has done it. */
  offsetVirtualizedList?: ListOffset;
  /** The state of the filter form. Only the forms know its type. */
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
    setPageTimeoutOrErrorState: (state, { payload }: PayloadAction<PageToRetry>) => {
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
    /** Raises the back-off factor of `pageUri` if it is the page that failed last. */
    updateExponentialBackoffFactor: (
      { pageErrorOrTimeoutState: failedPage },
      { payload }: PayloadAction<{ pageUri: string; timeoutConfigs: NetworkTimeoutConfig }>,
    ) => {
      if (failedPage?.url === payload.pageUri) {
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

export enum ScrollDirection {
  UP,
  DOWN,
}
