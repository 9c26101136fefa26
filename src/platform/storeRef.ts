import type { AppDispatch, RootState } from '@/app/store';
import type { Persistor } from './storage/persistSlices';

/**
 * The state store as the lower layers see it. The store is made from their slices, so they can't
 * import it; it puts itself here once it exists.
 */
interface StoreLike {
  getState: () => RootState;
  dispatch: AppDispatch;
  subscribe: (listener: () => void) => () => void;
}

let store: StoreLike | undefined;
let persistor: Persistor | undefined;

export function holdStore(created: StoreLike): void {
  store = created;
}

export function holdPersistor(created: Persistor): void {
  persistor = created;
}

/** Ends once the slice holds what earlier runs have stored, and fails where that can't be read. */
export const whenRestored: Persistor['whenRestored'] = async (slice) =>
  persistor?.whenRestored(slice);

export const isRestored: Persistor['isRestored'] = (slice) => persistor?.isRestored(slice) ?? false;

/** The current state, or nothing while the app's code is still loading. */
export function currentState(): RootState | undefined {
  return store?.getState();
}

/** Calls back after every change, until the returned function is called. */
export function whenStateChanges(listener: () => void): () => void {
  return store?.subscribe(listener) ?? (() => undefined);
}

export const dispatch: AppDispatch = ((action: never) => {
  if (!store) {
    throw new Error('The state store does not exist yet');
  }
  return store.dispatch(action);
}) as AppDispatch;

/** Waits until the state holds what `select` looks for. */
export function whenInState<Found>(
  select: (state: RootState) => Found | undefined,
): Promise<Found> {
  return new Promise((resolve) => {
    let stop: (() => void) | undefined;
    function look() {
      const found = store && select(store.getState());
      if (found !== undefined) {
        stop?.();
        resolve(found);
      }
    }
    stop = store?.subscribe(look);
    look();
  });
}
