/** SMS that the app sends or uploads without showing them. */
export interface SMSModule {
  /** Sends the SMS that binds the device. */
  autoSend: (message: BindingSms) => Promise<BindingSmsAnswer>;
  /**
   * Android: reads and uploads messages in a background job. Conditions, what to read and where to
   * send it are JSON texts.
   */
  processSmsData: (
    jobName: string,
    runConditions: string,
    readSettings: string,
    uploadSettings: string,
  ) => Promise<void>;
}

interface BindingSms {
  destinationPhoneNumber: string;
  /** The SIM to send from; 0 where none can be chosen. */
  subscriptionID: number;
  message: string;
  /** Look for the sent message in the inbox too. */
  verifySentCheck: boolean;
}

/** It goes into events as it is, so it must never hold the message. */
export interface BindingSmsAnswer {
  autoSendSMSStatus: boolean;
  autoSendSMSInboxReadStatus: boolean;
  autoSendFailureReason: string;
}

export interface OTPCaptureModule {
  /**
   * Waits for an SMS that matches the pattern and calls one of the two back, `onSuccess` with the
   * code: the pattern's first group.
   */
  startOtpCapture: (
    pattern: string,
    onFailure: () => void,
    onSuccess: (code: string) => void,
  ) => Promise<void>;
  /** The app hashes that mark an SMS as meant for this app. Only Android has any. */
  getAppHash: () => Promise<string[]>;
}
