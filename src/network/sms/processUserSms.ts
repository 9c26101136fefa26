import { nativeModule } from '@/native/nativeModule';
import { Aapi } from '@/network/client/Aapi';
import { getAapiBaseUrl } from '@/network/client/apiOrigin';
import { X_NPCI_TOKEN_PRESENT } from '@/network/headers/headerNames';
import { unawaited } from '@/platform/async/unawaited';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { PermissionsUtil } from '@/platform/permissions/PermissionsUtil';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { getSession } from '@/session/getSession';
import { smsUploadJobs } from './smsUploadJobs';

const READ_SMS = 'android.permission.READ_SMS';

/**
 * Has the phone upload the messages that the backend's insights ask for. Nobody waits for the
 * upload, and the user is never asked for the permission here.
 */
export async function processUserSms(): Promise<void> {
  if (!isAndroid || !(await mayReadSms())) {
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

async function mayReadSms(): Promise<boolean> {
  const granted = await PermissionsUtil().checkMultiplePermissionStatus([READ_SMS], 'granted');
  return granted.length > 0;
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
