import { navigationRef } from './navigationRef';

/** Runs once the navigator can change pages: at once, or after the first drawing of its screens. */
export function whenNavigationReady(run: () => void): () => void {
  if (navigationRef.isReady()) {
    run();
    return () => undefined;
  }
  const stop = navigationRef.addListener('ready', () => {
    stop();
    run();
  });
  return stop;
}
