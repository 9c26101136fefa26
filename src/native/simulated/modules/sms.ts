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
  /** The phone number of the SIM card. */
  from: string;
  to: string;
  text: string;
}

export const smsModule = defineModule('SMSModule', {
  run: {
    sent: [] as SentSms[],
    /** The jobs that the app has passed. The simulated phone never reads any messages. */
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
  /**
   * Anybody who sends the text of `autoSend` can bind a phone. The headers of the upload contain an
   * access token.
   */
  secrets: { autoSend: [0], processSmsData: [3] },
});

/** Returns why the message wasn't sent, or an empty text if it was. */
async function send(subscriptionId: number, to: string, text: string): Promise<string> {
  if (connectivity.state.isAirplaneModeOn) {
    return 'RADIO_OFF';
  }
  // On iOS, the app can't choose the SIM card.
  const canSend = ({ ssid }: NativeSimRecord) => systemName === 'ios' || ssid === subscriptionId;
  const sim = deviceModule.state.sims.find(canSend);
  if (!sim) {
    return 'NO_SIM';
  }
  const sms = { from: sim.number, to, text };
  smsModule.change({ sent: [...smsModule.state.sent, sms] });
  return (await reachesNetwork(sms)) ? '' : 'NO_SERVICE';
}

/**
 * The original `fetch`. In a page, the simulated phone later replaces `window.fetch` with one that
 * fails while the phone is offline, but an SMS doesn't need a data network.
 */
const post = surroundings === 'tests' ? undefined : fetch.bind(globalThis);

/** Sends the SMS to the development backend, which simulates the phone network. Tests have none. */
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

// Tests and the panel raise this event to simulate that the phone can't read the code.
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
