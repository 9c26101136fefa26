import { AppState } from 'react-native';
import { ACTIVITY_STOP_EVENT, type ActivityStateModule } from '../contracts/appState';
import { appLinks } from './appLinks';

/** No library covers the app again after it was away. */
export const activityStateModule: Partial<ActivityStateModule> = {
  getLaunchProperties: async () => ({ initialUrl: (await appLinks.getInitialURL()) ?? undefined }),
  // Events begin and end with each listener.
  startToEmitStopEvent: async () => undefined,
  stopToEmitEmitStopEvent: async () => undefined,
};

export function listenToActivity(
  event: string,
  listener: (payload: unknown) => void,
): (() => void) | undefined {
  if (event !== ACTIVITY_STOP_EVENT) {
    return undefined;
  }
  // Android says "background" a little early: as soon as another screen lies over the app's, such as
  // the system's question for a permission.
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'background') {
      listener(undefined);
    }
  });
  return () => subscription.remove();
}
