import { defineModule } from '../defineModule';

export const localNotifications = defineModule('LocalNotifications', {
  /** Titles of those on the phone's screen. */
  kept: { shown: [] as string[] },
  calls: (module) => ({
    cancelAll: async () => module.change({ shown: [] }),
  }),
});
