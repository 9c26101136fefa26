/*
 * Runs the slice's reducer directly, without a store. Each test folds a list of actions over the
 * initial state and looks at the field that results, which shows how a later action merges with,
 * replaces or leaves alone what an earlier one has set.
 */
import { DefaultNetworkTimeoutConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import {
  LottieLoaderSource,
  offsetVirtualizedList,
  setPageTimeoutOrErrorState,
  triggerLottieLoader,
  UiContextSlice,
  updateExponentialBackoffFactor,
} from './UiContextSlice';

type UiAction = ReturnType<(typeof UiContextSlice.actions)[keyof typeof UiContextSlice.actions]>;

const after = (...actions: UiAction[]) =>
  actions.reduce(UiContextSlice.reducer, UiContextSlice.getInitialState());

test('the loader keeps the fields that a later call does not set', () => {
  const source = LottieLoaderSource.PAGE_LOADER;
  const state = after(
    triggerLottieLoader({ source }),
    triggerLottieLoader({ isEntryLoader: true }),
  );
  expect(state.lottieLoader).toEqual({ source, isEntryLoader: true });
});

test('an empty scroll request clears the pending one', () => {
  // The payload replaces the old request as a whole, so `undefined` removes it; nothing is merged
  // as it is for the loader.
  const state = after(
    offsetVirtualizedList({ offset: 140, animated: true }),
    offsetVirtualizedList(undefined),
  );
  expect(state.offsetVirtualizedList).toBeUndefined();
});

test.each([
  [1, [1, 1, 1]],
  [3, [1, 2, 3]],
])('the back-off factor of a failed page rises up to %i', (maximum, factors) => {
  const raise = updateExponentialBackoffFactor({
    pageUri: '/page',
    timeoutConfigs: { ...DefaultNetworkTimeoutConfig, EXPONENTIAL_BACKOFF_MAX_FACTOR: maximum },
  });
  // With no failed page stored, the action must not create one.
  expect(after(raise).pageErrorOrTimeoutState).toBeUndefined();

  // A factor of 0 counts as unset, so the first raise gives 1. With a maximum of 3 the next ones
  // give 2 and 3; with a maximum of 1 it stays at 1. The `url` has to equal `pageUri`, or nothing
  // would change.
  let state = after(setPageTimeoutOrErrorState({ url: '/page', exponentialBackoffFactor: 0 }));
  const seen = factors.map(() => {
    state = UiContextSlice.reducer(state, raise);
    return state.pageErrorOrTimeoutState?.exponentialBackoffFactor;
  });
  expect(seen).toEqual(factors);
});
