/*
 * Opens addresses in a new browser tab; outside a page the call resolves without doing anything.
 */
import { defineModule } from '../defineModule';
import { isInPage } from '../phoneMemory';

export const systemLauncher = defineModule('SystemLauncher', {
  calls: () => ({
    openUrl: async (url) => {
      if (isInPage) {
        // With 'noopener' the opened page gets no window.opener through which to reach this one.
        window.open(url, '_blank', 'noopener');
      }
    },
    // The panel has the phone's settings.
    openAppSettings: async () => undefined,
  }),
});
