/** SMS that the app sends or uploads without showing them. */
export interface SMSModule {
  /**
   * Sends the SMS that binds the device, and answers when the network has taken it or refused it. On
   * Android it goes out unseen, within a minute; the app has asked for the permission `SEND_SMS`. On
   * iOS it opens the system's message sheet, where the user may take any time.
   */
  autoSend: (message: BindingSms) => Promise<BindingSmsAnswer>;
  /**
   * Android: reads and uploads messages in a background job, and answers when that is planned. All
   * but the name are JSON texts; `network/processUserSms` writes them. The upload's headers hold an
   * access token, which must not be stored in the clear.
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
  /** Android: the subscription id of the SIM card to send from, as `NativeSimRecord.ssid`. iOS: 0. */
  subscriptionID: number;
  message: string;
  /** Android: look for the message among those that were sent, too. */
  verifySentCheck: boolean;
}

/** It goes into events as it is, so it must never hold the message. */
export interface BindingSmsAnswer {
  /** Whether the network has taken the message. */
  autoSendSMSStatus: boolean;
  /** Whether it was found among those that were sent. */
  autoSendSMSInboxReadStatus: boolean;
  /** A short code, such as "NO_SERVICE"; the empty text when the message was sent. */
  autoSendFailureReason: string;
}

export interface OTPCaptureModule {
  /**
   * Android: waits for an SMS that matches the pattern, a regular expression, and calls one of the two
   * functions, `onSuccess` with the code: the pattern's first group. The call itself answers at once.
   * Without a permission to read messages, the system's SMS retriever gives those that hold the app's
   * hash, and gives up after five minutes. iOS offers the code above its keyboard: reject there.
   */
  startOtpCapture: (
    pattern: string,
    onFailure: () => void,
    onSuccess: (code: string) => void,
  ) => Promise<void>;
  /**
   * Android: the app hashes that mark an SMS as meant for this app, 11 characters each. They follow from
   * the app's id and its signing certificate. On iOS there are none.
   */
  getAppHash: () => Promise<string[]>;
}
