import {
  ACTIVITY_STOP_EVENT,
  APP_STATE_EVENT,
  AUTH_COMPLETED_EVENT,
  BIOMETRIC_REINIT_EVENT,
  type AppStateName,
} from '@/native/contracts/appState';
import { systemName } from '@/native/systemName';
import { now } from '@/platform/chance';
import { defineModule } from '../defineModule';
import { ASK, promptForBiometrics } from '../overlays';
import { isInPage } from '../phoneMemory';
import { appLinks, upiPayHandlerModule } from './appEntries';
import { deviceModule } from './device';
import { authModule } from './storage';

interface AppState {
  /** Whether the user has the app in front or in the background. */
  place: AppStateName;
  isPageHidden: boolean;
  /**
   * Whether the activity that another app had opened has finished. The app is then restarted when
   * it is opened again.
   */
  hasEnded: boolean;
}

const isPageHidden = () => isInPage && document.hidden;

export const appStateMonitor = defineModule('AppStateMonitor', {
  run: { place: 'active', isPageHidden: isPageHidden(), hasEnded: false } as AppState,
  calls: () => ({}),
  stateEvents: {
    [APP_STATE_EVENT]: ({ place, isPageHidden: isHidden }) =>
      place === 'active' && isHidden ? 'background' : place,
  },
});

if (isInPage) {
  document.addEventListener('visibilitychange', () =>
    appStateMonitor.change({ isPageHidden: isPageHidden() }),
  );
}

// When the app that has asked for a payment gets the result, it comes to the front.
upiPayHandlerModule.whenChanged(({ state, before }) => {
  if (state.received.length > before.received.length) {
    appStateMonitor.change({ place: 'background', hasEnded: systemName === 'android' });
  }
});

export const activityStateModule = defineModule('ActivityStateModule', {
  run: {
    /** How many callers have started the event for a stopped app. */
    listeners: 0,
    /**
     * Milliseconds in the background after which the user has to unlock the app again. 0 means
     * never.
     */
    reinitInterval: 0,
    leftAt: 0,
  },
  calls: (module) => ({
    enableBiometricReinit: async (reinitInterval) => module.change({ reinitInterval }),
    disableBiometricReinit: async () => module.change({ reinitInterval: 0 }),
    getLaunchProperties: async () => ({
      initialUrl: (await appLinks.calls.getInitialURL()) ?? undefined,
    }),
    startToEmitStopEvent: async () => module.change({ listeners: module.state.listeners + 1 }),
    stopToEmitEmitStopEvent: async () =>
      module.change({ listeners: Math.max(0, module.state.listeners - 1) }),
  }),
});

appStateMonitor.listen(APP_STATE_EVENT, (appState) => {
  const { listeners, reinitInterval, leftAt } = activityStateModule.state;
  if (appState === 'background') {
    activityStateModule.change({ leftAt: now() });
    if (listeners > 0) {
      activityStateModule.raise(ACTIVITY_STOP_EVENT);
    }
  } else if (appState === 'active' && leftAt > 0) {
    activityStateModule.change({ leftAt: 0 });
    if (reinitInterval > 0 && now() - leftAt >= reinitInterval) {
      activityStateModule.raise(BIOMETRIC_REINIT_EVENT);
      void coverUntilUnlocked();
    }
  }
});

if (isInPage && deviceModule.state.biometricResult === ASK) {
  void coverUntilUnlocked();
}

/** If a user is signed in, this covers the app until a finger is recognised. */
async function coverUntilUnlocked(): Promise<void> {
  const { hasBiometrics } = deviceModule.state;
  const session = await authModule.calls.getSession();
  if (!hasBiometrics || !session?.includes('"isLoggedIn":true')) {
    return;
  }
  let result = '';
  while (result !== 'AUTH_SUCCESS') {
    const { biometricResult } = deviceModule.state;
    // If the phone is set to refuse every finger, the second prompt asks the user for the result.
    result = await promptForBiometrics(result ? ASK : biometricResult);
  }
  activityStateModule.raise(AUTH_COMPLETED_EVENT);
}

export const splashScreen = defineModule('SplashScreen', {
  run: { isShown: true },
  calls: (module) => ({
    keep: async () => undefined,
    hide: async () => module.change({ isShown: false }),
  }),
});

export const backKey = defineModule('BackKey', { calls: () => ({}) });
