/** Sends and uploads SMS without showing them. */
export interface SMSModule {
  /**
   * Sends the SMS that binds the phone, and resolves when the network has accepted or refused it.
   * On Android, the SMS is sent in the background within a minute, and the app has asked for the
   * permission `SEND_SMS` before. On iOS, this opens the system's message sheet, where the user may
   * take as long as they like.
   */
  autoSend: (message: BindingSms) => Promise<BindingSmsAnswer>;
  /**
   * Android: reads and uploads messages in a background job, and resolves when the job is planned.
   * All parameters except the name are JSON texts from `network/processUserSms`. The headers for
   * the upload contain an access token, which must not be stored unencrypted.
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
  /** Android: the `ssid` in the `NativeSimRecord` of the SIM card that sends the SMS. iOS: 0. */
  subscriptionID: number;
  message: string;
  /** Android: also check that the message is among the sent ones. */
  verifySentCheck: boolean;
}

/** The app sends this record to analytics, so it must not contain the message. */
export interface BindingSmsAnswer {
  /** Whether the network has accepted the message. */
  autoSendSMSStatus: boolean;
  /** Whether the message was found among the sent ones. */
  autoSendSMSInboxReadStatus: boolean;
  /** A short code such as "NO_SERVICE", or an empty text if the message was sent. */
  autoSendFailureReason: string;
}

export interface OTPCaptureModule {
  /**
   * Android: waits for an SMS that matches the pattern, a regular expression. Then it calls
   * `onSuccess` with the pattern's first group, which is the code. If it can't wait any longer, it
   * calls `onFailure`. The call itself resolves at once. Without a permission to read messages, the
   * system's SMS retriever only returns messages that contain the app's hash, and stops after five
   * minutes. On iOS, the call rejects, because the system offers the code above its keyboard.
   */
  startOtpCapture: (
    pattern: string,
    onFailure: () => void,
    onSuccess: (code: string) => void,
  ) => Promise<void>;
  /**
   * Android: returns the hashes that mark an SMS as meant for this app. Each has 11 characters, and
   * is computed from the app's id and its signing certificate. On iOS, the list is empty.
   */
  getAppHash: () => Promise<string[]>;
}
