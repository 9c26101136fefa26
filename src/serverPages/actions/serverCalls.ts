import { getEncryptedPayload } from '@/network/encryption/hybridForm';
import { DEXCConvertor, ENC_TYPE } from '@/network/encryption/symmetricForm';
import {
  X_DECX_OFFSET,
  X_DECX_TYPE,
  X_ENCRYPTED_PASSWORD,
  X_ENCRYPTION_KEY_ID,
  X_REQUEST_ENCRYPTED,
} from '@/network/headers/headerNames';
import type { ActionRequestContext, ApiCallArgs } from '@/network/wire/actionCall';
import type { DataSyncType } from '@/network/wire/dataSync';
import { listOf, ownEntry } from '@/platform/json';
import { actionDataStoresToClear } from '@/platform/remoteConfig/getters';
import { makeUpcall, startUpcall } from '@/platform/upcalls/makeUpcall';
import type { ActionInvocation } from './ActionInvocation';

/** Sends the action to the backend. If the action contains a public key, the call is encrypted. */
export async function callServer(run: ActionInvocation): Promise<void> {
  const { publicKey, keyId } = run.action.encryption ?? {};
  if (publicKey) {
    void run.view.startCall({
      ...encrypt(requestContext(run), publicKey, keyId),
      ...loginMark(run),
    });
  } else {
    await defaultActionHandler(run);
  }
}

/** Sends the action as plain JSON or, if its parameters ask for that, with symmetric encryption. */
export async function defaultActionHandler(run: ActionInvocation): Promise<void> {
  const { action, options, view } = run;
  const clearedStores = [...listOf(ownEntry(actionDataStoresToClear(), action.type))];
  clearDataStores(clearedStores);
  if (action.type === 'KVUPI__DEREGISTER_UPI_ID') {
    await makeUpcall('deregisterRoutineCleanup');
  }
  const dataSyncRequests = listOf(run.dataSyncRequests);
  const body = { ...requestContext(run), dataSyncRequests };
  void view.startCall({
    payload: body,
    ...(action.params?.dexcEnabled && (await convert(body))),
    ...loginMark(run),
    dataSyncRequests,
    clearedStores,
    noTimeout: options?.noTimeout,
    suppressTimeoutError: options?.suppressTimeoutError === true,
    ignoreMiddlewareRouting: options?.ignoreMiddlewareRouting,
    canStoreActionForRetrigger: options?.canStoreActionForRetrigger,
  });
}

const loginMark = ({ action }: ActionInvocation) =>
  action.type === 'KVLOGIN__LOGIN' && { isLogin: true };

function requestContext({ action, options }: ActionInvocation): ActionRequestContext {
  return { actionRequestContext: { type: action.type, ...action.params, ...options } };
}

function encrypt(body: ActionRequestContext, publicKey: string, keyId?: string): ApiCallArgs {
  const { payload, password } = getEncryptedPayload(body, publicKey);
  return {
    payload,
    customHeaders: {
      [X_REQUEST_ENCRYPTED]: 'true',
      [X_ENCRYPTED_PASSWORD]: password,
      [X_ENCRYPTION_KEY_ID]: keyId || 'false',
    },
  };
}

/**
 * Encrypts the body symmetrically. If the phone can't do that, the result is `null`, and the body
 * is sent as plain JSON.
 */
async function convert(body: ActionRequestContext): Promise<ApiCallArgs | null> {
  const converted = await DEXCConvertor.dexcCompiler(JSON.stringify(body));
  return (
    converted && {
      payload: converted.dexcString,
      customHeaders: {
        [X_DECX_TYPE]: ENC_TYPE.SYM_DECXTKE,
        [X_DECX_OFFSET]: String(converted.dexcOffset),
        'Content-Type': 'text/plain;charset=utf-8',
      },
    }
  );
}

const payerAccountHalves = new Map<DataSyncType, 'STATIC' | 'DYNAMIC'>([
  ['KVUPI__PAYER_ACCOUNT_STATIC', 'STATIC'],
  ['KVUPI__PAYER_ACCOUNT_DYNAMIC', 'DYNAMIC'],
]);

/**
 * Deletes the stored data of the user's bank accounts. `types` names its static half, its dynamic
 * half or both. All other types are ignored.
 */
export function clearDataStores(types?: readonly DataSyncType[]): void {
  for (const type of listOf(types)) {
    const half = payerAccountHalves.get(type);
    if (half) {
      startUpcall('clearPayerAccounts', half);
    }
  }
}
