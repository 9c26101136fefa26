import type { SMSModule } from '@/native/contracts/SMSModule';
import type { SmsMetadataResponse, SmsSlot } from '@/network/wire/SmsMetadataResponse';

/** The arguments of one call to the module. */
export type SmsUploadJob = Parameters<SMSModule['processSmsData']>;

interface Upload {
  baseUrl: string;
  apiHeaders: Record<string, unknown>;
}

/** Senders with a plain phone number are people: their messages are not read. */
const PHONE_NUMBER = '^\\+?[0-9\\s-]+$';
const CHUNK_SIZE = 1000;

/** One job for each window of the plan, in the order in which the backend wants them. */
export function smsUploadJobs(
  plan: SmsMetadataResponse['smsMetadata'],
  { baseUrl, apiHeaders }: Upload,
): SmsUploadJob[] {
  const { requestId, slots = [], template, maxChunkSize, encryptionContext } = plan ?? {};
  const runConditions = JSON.stringify({ NETWORK_TYPE: 'CONNECTED', BATTERY_NOT_LOW: true });
  const uploadSettings = JSON.stringify({
    baseUrl,
    chunkSize: maxChunkSize || CHUNK_SIZE,
    apiHeaders,
    encryptionData: encryptionContext,
  });
  return byRank(slots).map(({ id, from, to }) => [
    `READ_SMS_${requestId}_${id}`,
    runConditions,
    JSON.stringify({
      invalidRegex: PHONE_NUMBER,
      minDate: from,
      maxDate: to,
      projection: template,
      slotId: id,
      requestId,
    }),
    uploadSettings,
  ]);
}

/** Of two slots with one rank the later counts; one without a proper rank has no place. */
function byRank(slots: SmsSlot[]): SmsSlot[] {
  const ranked = new Map<number, SmsSlot>();
  for (const slot of slots) {
    if (Number.isInteger(slot.rank) && Number(slot.rank) >= 0) {
      ranked.set(Number(slot.rank), slot);
    }
  }
  return [...ranked].sort(([a], [b]) => a - b).map(([, slot]) => slot);
}
