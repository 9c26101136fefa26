import type { NativeSimRecord } from '@/native/contracts/device';
import type { SMSModule } from '@/native/contracts/sms';
import { systemName } from '@/native/systemName';
import { defineModule } from '../defineModule';
import { connectivity } from './connectivity';
import { deviceModule } from './device';

type UploadJob = Parameters<SMSModule['processSmsData']>;

export const smsModule = defineModule('SMSModule', {
  /** Handed over by the app; no message is ever read or sent anywhere. */
  run: { uploadJobs: [] as UploadJob[] },
  calls: (module) => ({
    autoSend: async ({ subscriptionID, verifySentCheck }) => {
      const failure = sendingFailure(subscriptionID);
      return {
        autoSendSMSStatus: !failure,
        autoSendSMSInboxReadStatus: !failure && verifySentCheck,
        autoSendFailureReason: failure,
      };
    },
    processSmsData: async (...job) =>
      module.change({ uploadJobs: [...module.state.uploadJobs, job] }),
  }),
  /** The upload's headers hold the user's access token. */
  secrets: { processSmsData: [3] },
});

function sendingFailure(subscriptionId: number): string {
  if (connectivity.state.isAirplaneModeOn) {
    return 'RADIO_OFF';
  }
  // An iPhone leaves no choice of SIM.
  const canSend = ({ ssid }: NativeSimRecord) => systemName === 'ios' || ssid === subscriptionId;
  return deviceModule.state.sims.some(canSend) ? '' : 'NO_SIM';
}

interface OtpCapture {
  pattern: string;
  onFailure: () => void;
  onSuccess: (code: string) => void;
}

export const otpCaptureModule = defineModule('OTPCaptureModule', {
  kept: { appHashes: ['aB3dE5fG7hJ'] },
  run: { captures: [] as OtpCapture[] },
  calls: (module) => ({
    startOtpCapture: async (pattern, onFailure, onSuccess) =>
      module.change({ captures: [...module.state.captures, { pattern, onFailure, onSuccess }] }),
    getAppHash: async () => (systemName === 'ios' ? [] : module.state.appHashes),
  }),
});

// Raised by hand: the phone can't read the code that the app waits for.
otpCaptureModule.listen('captureFails', () => {
  const { captures } = otpCaptureModule.state;
  otpCaptureModule.change({ captures: [] });
  captures.forEach(({ onFailure }) => onFailure());
});

deviceModule.whenChanged(({ state: { sms }, before }) => {
  if (!sms || sms === before.sms) {
    return;
  }
  const { captures } = otpCaptureModule.state;
  const codeFor = ({ pattern }: OtpCapture) => new RegExp(pattern).exec(sms.text)?.[1];
  otpCaptureModule.change({ captures: captures.filter((capture) => !codeFor(capture)) });
  for (const capture of captures) {
    const code = codeFor(capture);
    if (code) {
      capture.onSuccess(code);
    }
  }
});
