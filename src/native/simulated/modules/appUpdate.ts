import { defineModule } from '../defineModule';

export const inAppUpdateModule = defineModule('InAppUpdateModule', {
  calls: () => ({
    checkUpdateAvailability: async () => ({ availability: 'UpdateNotAvailable' as const }),
    startUpdate: async () => undefined,
    registerUpdateListener: async () => undefined,
    unregisterUpdateListener: async () => undefined,
    completeUpdate: async () => undefined,
  }),
});
