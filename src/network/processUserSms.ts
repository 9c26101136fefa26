import type { Middleware } from '@reduxjs/toolkit';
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
import { SMS_PLAN_PATH } from './client/apiPaths';
import type { CallFailure } from './client/dynamicBaseQuery';
import { NO_INTERNET } from './client/fetchFn';
import { X_NPCI_TOKEN_PRESENT } from './headers/headerNames';
import { apiResult, type ApiResult } from './middlewares/apiResult';
import type { SmsMetadataResponse, SmsSlot } from './wire/sms';

const READ_SMS = 'android.permission.READ_SMS';

/**
 * Has the phone upload the messages that the backend's insights ask for. Nobody waits for the
 * upload, and the user is never asked for the permission here.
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

/** Values that are not known are left out when the headers are written as JSON. */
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

/** The arguments of one call to the module. */
type SmsUploadJob = Parameters<SMSModule['processSmsData']>;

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

/** Keeps a failed request for the SMS plan to itself: nobody on screen waits for it. */
export const middleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  if (!result || !isRefusedSmsPlan(result)) {
    return next(action);
  }
  // The request itself holds the user's tokens.
  const status = result.response?.status ?? failureOf(result)?.status;
  const call = JSON.stringify({ method: 'GET', path: SMS_PLAN_PATH, status });
  console.warn('rejected request at Common Middleware: ', call);
  return undefined;
};

function isRefusedSmsPlan(result: ApiResult): boolean {
  return (
    result.status === 'rejected' &&
    Boolean(result.request?.url.includes(SMS_PLAN_PATH)) &&
    failureOf(result)?.error !== NO_INTERNET
  );
}

const failureOf = ({ payload }: ApiResult) => payload as CallFailure | undefined;
