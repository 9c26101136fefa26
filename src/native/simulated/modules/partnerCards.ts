import { defineModule } from '../defineModule';

export const upswingSdkModule = defineModule('UpswingSdkModule', {
  calls: () => ({
    invokeUpswing: async () => undefined,
    initializeSdkViaDeepLink: async () => undefined,
    upswingSuccess: async () => undefined,
    upswingFailure: async () => undefined,
    copyCardDetailOfUser: async () => '6521000000002003#1228',
    logout: async () => undefined,
  }),
  secrets: { upswingSuccess: [0, 1] },
});
