import { defineModule } from '../defineModule';

export const otpCaptureModule = defineModule('OTPCaptureModule', {
  kept: { appHashes: ['aB3dE5fG7hJ'] },
  calls: (module) => ({
    getAppHash: async () => module.state.appHashes,
  }),
});
