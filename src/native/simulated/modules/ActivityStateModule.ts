/*
 * Counts the callers that want to hear of a stopped app, and raises the stop event on a background
 * app state while that count is above zero.
 */
import { ACTIVITY_STOP_EVENT } from '../../contracts/ActivityStateModule';
import { APP_STATE_EVENT } from '../../contracts/AppStateMonitor';
import { defineModule } from '../defineModule';
import { appStateMonitor } from './AppStateMonitor';

export const activityStateModule = defineModule('ActivityStateModule', {
  /** How many timers want to hear of the app being stopped. */
  run: { listeners: 0 },
  calls: (module) => ({
    startToEmitStopEvent: async () => module.change({ listeners: module.state.listeners + 1 }),
    // The count stays at 0 on a surplus stop call, so that the next start still brings it to 1.
    stopToEmitEmitStopEvent: async () =>
      module.change({ listeners: Math.max(0, module.state.listeners - 1) }),
  }),
});

appStateMonitor.listen(APP_STATE_EVENT, (appState) => {
  if (appState === 'background' && activityStateModule.state.listeners > 0) {
    activityStateModule.raise(ACTIVITY_STOP_EVENT);
  }
});
