/*
 * Keeps the ML Kit switch that was set last, until a restart turns it off.
 */
import { defineModule } from '../defineModule';

export const remoteConfigModule = defineModule('RemoteConfigModule', {
  run: { isMLKitEnabled: false },
  calls: (module) => ({
    setMLKitConfigValue: async (isMLKitEnabled) => module.change({ isMLKitEnabled }),
  }),
});
