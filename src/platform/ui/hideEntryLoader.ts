import { currentState, dispatch } from '@/platform/storeRef';
import { dismissEntryLoader } from './UiContextSlice';

/** Ends the loader of a launch or a link. The loader of a page stays. */
export function hideEntryLoader(): void {
  if (currentState()?.UiContext.lottieLoader?.isEntryLoader) {
    dispatch(dismissEntryLoader());
  }
}
