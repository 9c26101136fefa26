/*
 * Answers with the kept app hashes, or with an empty list on iOS.
 */
import { systemName } from '../../systemName';
import { defineModule } from '../defineModule';

export const otpCaptureModule = defineModule('OTPCaptureModule', {
  kept: { appHashes: ['aB3dE5fG7hJ'] },
  calls: (module) => ({
    getAppHash: async () => (systemName === 'ios' ? [] : module.state.appHashes),
  }),
});
