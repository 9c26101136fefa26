import { AppState } from 'react-native';
import { ACTIVITY_STOP_EVENT, type ActivityStateModule } from '../contracts/appState';
import { appLinks } from './appLinks';

/** The calls that libraries can answer. No library can cover the app after it was away. */
export const activityStateModule: Partial<ActivityStateModule> = {
  getLaunchProperties: async () => ({ initialUrl: (await appLinks.getInitialURL()) ?? undefined }),
  // `listenToActivity` starts and stops the events with each listener.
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
  // On Android, this state is already "background" when another screen covers the app's, such as
  // the system's dialog for a permission.
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'background') {
      listener(undefined);
    }
  });
  return () => subscription.remove();
}
