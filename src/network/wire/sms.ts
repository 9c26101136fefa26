/** The `RESPONSE` with the SMS plan, which says which messages the phone should read and upload. */
export interface SmsMetadataResponse {
  smsMetadata?: {
    requestId?: string;
    slots?: SmsSlot[];
    /** Which fields of a message to read. Passed on unchanged, like the two limits of a slot. */
    template?: unknown;
    /** Messages in one upload. The default is 1000, also for 0. */
    maxChunkSize?: number;
    encryptionContext?: unknown;
  };
}

/** A period of time whose messages are uploaded together. */
export interface SmsSlot {
  id: string | number;
  /** The slot with the rank 0 is the first one. */
  rank?: number;
  from?: unknown;
  to?: unknown;
}
