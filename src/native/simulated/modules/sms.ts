import type { NativeSimRecord } from '@/native/contracts/device';
import type { SMSModule } from '@/native/contracts/sms';
import { systemName } from '@/native/systemName';
import { localBackendOrigin } from '@/platform/settings/buildSettings';
import { defineModule } from '../defineModule';
import { surroundings } from '../surroundings';
import { connectivity } from './connectivity';
import { deviceModule } from './device';

type UploadJob = Parameters<SMSModule['processSmsData']>;

interface SentSms {
  /** The number of the SIM. */
  from: string;
  to: string;
  text: string;
}

export const smsModule = defineModule('SMSModule', {
  run: {
    sent: [] as SentSms[],
    /** Handed over by the app; no message is ever read. */
    uploadJobs: [] as UploadJob[],
  },
  calls: (module) => ({
    autoSend: async ({ destinationPhoneNumber, subscriptionID, message, verifySentCheck }) => {
      const failure = await send(subscriptionID, destinationPhoneNumber, message);
      return {
        autoSendSMSStatus: !failure,
        autoSendSMSInboxReadStatus: !failure && verifySentCheck,
        autoSendFailureReason: failure,
      };
    },
    processSmsData: async (...job) =>
      module.change({ uploadJobs: [...module.state.uploadJobs, job] }),
  }),
  /** Whoever sends the binding's text binds a phone; the upload's headers hold an access token. */
  secrets: { autoSend: [0], processSmsData: [3] },
});

/** Answers why the message did not go out; an empty text when it did. */
async function send(subscriptionId: number, to: string, text: string): Promise<string> {
  if (connectivity.state.isAirplaneModeOn) {
    return 'RADIO_OFF';
  }
  // An iPhone leaves no choice of SIM.
  const canSend = ({ ssid }: NativeSimRecord) => systemName === 'ios' || ssid === subscriptionId;
  const sim = deviceModule.state.sims.find(canSend);
  if (!sim) {
    return 'NO_SIM';
  }
  const sms = { from: sim.number, to, text };
  smsModule.change({ sent: [...smsModule.state.sent, sms] });
  return (await reachesNetwork(sms)) ? '' : 'NO_SERVICE';
}

/** Kept as it is now: an SMS needs no data network, and the app's may be switched off later. */
const post = surroundings === 'tests' ? undefined : fetch.bind(globalThis);

/** The development backend stands for the phone network; in tests there is none. */
async function reachesNetwork(sms: SentSms): Promise<boolean> {
  try {
    await post?.(`${localBackendOrigin()}/dev/phone-network`, {
      method: 'POST',
      body: JSON.stringify(sms),
    });
    return true;
  } catch {
    return false;
  }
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
