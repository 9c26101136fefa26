import type { SmsMetadataResponse } from '@/network/wire/SmsMetadataResponse';

/** Two windows of messages, listed against their order. */
export const smsPlan: SmsMetadataResponse = {
  smsMetadata: {
    requestId: 'r1',
    slots: [
      { id: 's2', rank: 1, from: 1, to: 2 },
      { id: 's1', rank: 0, from: 0, to: 1 },
    ],
    template: {},
    maxChunkSize: 0,
    encryptionContext: {},
  },
};
