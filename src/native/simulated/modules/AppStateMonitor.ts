/*
 * Combines the place set for the app with the visibility of the browser page into one app state.
 */
import { APP_STATE_EVENT, type AppStateName } from '../../contracts/AppStateMonitor';
import { defineModule } from '../defineModule';
import { isInPage } from '../phoneMemory';

interface AppState {
  /** Where the person has put the app. */
  place: AppStateName;
  isPageHidden: boolean;
}

/**
 * isInPage is tested first so that document isn't touched outside a page.
 */
const isPageHidden = () => isInPage && document.hidden;

export const appStateMonitor = defineModule('AppStateMonitor', {
  run: { place: 'active', isPageHidden: isPageHidden() } as AppState,
  calls: () => ({}),
  standing: {
    // A hidden page overrides only 'active', which becomes 'background'; another place is passed
    // on unchanged.
    [APP_STATE_EVENT]: ({ place, isPageHidden: isHidden }) =>
      place === 'active' && isHidden ? 'background' : place,
  },
});

if (isInPage) {
  document.addEventListener('visibilitychange', () =>
    appStateMonitor.change({ isPageHidden: isPageHidden() }),
  );
}
