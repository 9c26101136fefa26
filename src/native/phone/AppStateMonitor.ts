import { AppState } from 'react-native';
import type { AppStateName } from '../contracts/AppStateMonitor';
import type { PhoneModule } from './PhoneModule';

const names: readonly unknown[] = ['active', 'background', 'inactive'] satisfies AppStateName[];

export const appStateMonitor: PhoneModule<'AppStateMonitor'> = {
  calls: {},
  listen: (_event, listener) => {
    // The system may not have told yet: code that runs at a launch runs for a screen.
    listener(names.includes(AppState.currentState) ? AppState.currentState : 'active');
    const subscription = AppState.addEventListener('change', (state) => {
      if (names.includes(state)) {
        listener(state);
      }
    });
    return () => subscription.remove();
  },
};
