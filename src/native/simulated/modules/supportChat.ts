import type { FaqOptions } from '@/native/contracts/supportChat';
import { defineModule } from '../defineModule';

export const freshchatSdk = defineModule('FreshchatSdk', {
  run: { faqs: null as { options?: FaqOptions } | null },
  calls: (module) => ({
    start: async () => undefined,
    identifyUser: async (_externalId, restoreId) => restoreId || null,
    setUser: async () => undefined,
    getUser: async () => ({}),
    resetUser: async () => undefined,
    restoreUserWithIdToken: async () => undefined,
    setUserWithIdToken: async () => undefined,
    getUserIdTokenStatus: async () => 'TOKEN_NOT_SET',
    showFAQs: async (options) => module.change({ faqs: { options } }),
    setNotificationConfig: async () => undefined,
    isFreshchatNotification: async () => false,
    handlePushNotification: async () => undefined,
    setPushRegistrationToken: async () => undefined,
  }),
  secrets: {
    start: [0],
    restoreUserWithIdToken: [0],
    setUserWithIdToken: [0],
    setPushRegistrationToken: [0],
  },
});

export const freshChat = defineModule('FreshChat', {
  calls: () => ({ getFreshchatUuid: async () => 'simulated-chat-user' }),
});
