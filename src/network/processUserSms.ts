import type { SMSModule } from '@/native/contracts/sms';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { PermissionsUtil } from '@/platform/permissions/PermissionsUtil';
import { currentState, dispatch } from '@/platform/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { getSession } from '@/session/session';
import { Aapi } from './client/Aapi';
import { getAapiBaseUrl } from './client/apiAddress';
import { X_NPCI_TOKEN_PRESENT } from './headers/headerNames';
import type { SmsMetadataResponse, SmsSlot } from './wire/sms';

const READ_SMS = 'android.permission.READ_SMS';

/**
 * Has the phone upload the text messages that the backend wants to analyse. It doesn't wait for the
 * upload. Without the permission to read messages it does nothing, and never asks the user for it.
 */
export async function processUserSms(): Promise<void> {
  if (!(await mayReadSms())) {
    return;
  }
  const { data } = await dispatch(
    Aapi.endpoints.getSmsMetadata.initiate(undefined, { track: false }),
  );
  const plan = data?.smsMetadata;
  if (plan?.slots?.length) {
    const baseUrl = `${getAapiBaseUrl()}api/kv/1/upi/sms/v2/insights/`;
    const jobs = smsUploadJobs(plan, { baseUrl, apiHeaders: await uploadHeaders() });
    jobs.forEach((job) => unawaited(() => nativeModule('SMSModule').processSmsData(...job)));
  }
}

export async function mayReadSms(): Promise<boolean> {
  const { checkMultiplePermissionStatus } = PermissionsUtil();
  return isAndroid && (await checkMultiplePermissionStatus([READ_SMS], 'granted')).length > 0;
}

/** Unknown values are `undefined`, so JSON leaves them out. */
async function uploadHeaders(): Promise<Record<string, unknown>> {
  const state = currentState();
  return {
    at: getSession()?.at || undefined,
    'x-user-agent':
      state?.Device.riloUA ||
      (await DeviceInfoManager.fetchUserAgent().catch(() => undefined)) ||
      undefined,
    [X_NPCI_TOKEN_PRESENT]: state?.CLStore.clStore?.npciTokenStore ? true : undefined,
    'x-sims-info': state?.Device.simCardData?.SIMSlotInfo ?? [],
  };
}

/** The arguments of `processSmsData`. */
type SmsUploadJob = Parameters<SMSModule['processSmsData']>;

interface Upload {
  baseUrl: string;
  apiHeaders: Record<string, unknown>;
}

/** Messages from plain phone numbers aren't read, because they come from people. */
const PHONE_NUMBER = '^\\+?[0-9\\s-]+$';
const CHUNK_SIZE = 1000;

/** Creates one job for each slot of the plan, in the order of their ranks. */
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
  return sortByRank(slots).map(({ id, from, to }) => [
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

/**
 * Sorts slots by rank. If two have the same rank, the later one counts. Slots without a valid rank
 * are dropped.
 */
function sortByRank(slots: SmsSlot[]): SmsSlot[] {
  const ranked = new Map<number, SmsSlot>();
  for (const slot of slots) {
    if (Number.isInteger(slot.rank) && Number(slot.rank) >= 0) {
      ranked.set(Number(slot.rank), slot);
    }
  }
  return [...ranked].sort(([a], [b]) => a - b).map(([, slot]) => slot);
}
