import type { AppDispatch, RootState } from '@/app/store';
import type { Persistor } from './storage/persistSlices';

/**
 * The state store for the lower layers. They can't import the store, because it is made from their
 * slices. So `app/store` passes it to `holdStore` when it is created.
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

/** Waits until the slice holds what earlier runs have stored. Fails if that can't be read. */
export const whenRestored: Persistor['whenRestored'] = async (slice) =>
  persistor?.whenRestored(slice);

export const isRestored: Persistor['isRestored'] = (slice) => persistor?.isRestored(slice) ?? false;

/** The current state, or `undefined` while the app's code is still loading. */
export function currentState(): RootState | undefined {
  return store?.getState();
}

/** Calls the listener after every change of the state, until the returned function is called. */
export function whenStateChanges(listener: () => void): () => void {
  return store?.subscribe(listener) ?? (() => undefined);
}

export const dispatch: AppDispatch = ((action: never) => {
  if (!store) {
    throw new Error('The state store does not exist yet');
  }
  return store.dispatch(action);
}) as AppDispatch;

/** Waits until `select` finds a value in the state, and returns that value. */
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
