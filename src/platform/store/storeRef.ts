import type { AppDispatch, RootState } from '@/app/store/store';

/**
 * The state store as the lower layers see it. The store is made from their slices, so they can't
 * import it; it puts itself here once it exists.
 */
interface StoreLike {
  getState: () => RootState;
  dispatch: AppDispatch;
}

let store: StoreLike | undefined;

export function holdStore(created: StoreLike): void {
  store = created;
}

/** The current state, or nothing while the app's code is still loading. */
export function currentState(): RootState | undefined {
  return store?.getState();
}

export const dispatch: AppDispatch = ((action: never) => {
  if (!store) {
    throw new Error('The state store does not exist yet');
  }
  return store.dispatch(action);
}) as AppDispatch;
