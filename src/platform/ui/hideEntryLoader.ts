import { currentState, dispatch } from '@/platform/storeRef';
import { dismissEntryLoader } from './UiContextSlice';

/** Ends the loader that covers the app while an entry is being resolved. The loader of a page stays. */
export function hideEntryLoader(): void {
  if (currentState()?.UiContext.lottieLoader?.isEntryLoader) {
    dispatch(dismissEntryLoader());
  }
}
