/** What the envelope of the SMS plan holds: which messages to read and upload. */
export interface SmsMetadataResponse {
  smsMetadata?: {
    requestId?: string;
    slots?: SmsSlot[];
    /** The fields of a message to read; passed on as it came, like the two limits of a slot. */
    template?: unknown;
    /** Messages in one upload; 1000 when absent or 0. */
    maxChunkSize?: number;
    encryptionContext?: unknown;
  };
}

/** One window of time. */
export interface SmsSlot {
  id: string | number;
  /** 0 goes first. */
  rank?: number;
  from?: unknown;
  to?: unknown;
}
