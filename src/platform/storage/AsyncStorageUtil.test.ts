import { EXPERIMENT_API_ORIGINS, PRODUCTION_API_ORIGIN } from '@/platform/settings/buildSettings';
import { loadAs } from '@/testing/phoneVariants';

type System = 'android' | 'ios';

/**
 * Loads the accessors as on a newly installed app, with a simulated phone and storage of its own.
 */
function install(system: System, deviceId?: string) {
  return loadAs(system, () => {
    const { holdStore } = require('@/platform/storeRef') as typeof import('@/platform/storeRef');
    holdStore({ getState: () => ({ Device: { deviceId } }) } as never);

    const { upcalls } =
      require('@/platform/upcalls/upcalls') as typeof import('@/platform/upcalls/upcalls');
    const report = jest.fn();
    upcalls.register('triggerUPILiteGenericEvent', report);

    const { AsyncStorageUtil } =
      require('./AsyncStorageUtil') as typeof import('./AsyncStorageUtil');
    const { keyValueStore } = require('./keyValueStore') as typeof import('./keyValueStore');
    const { phone } =
      require('@/native/simulated/phone') as typeof import('@/native/simulated/phone');
    const userDefaults = () => phone.modules.UserDefaultsModule.state.values;
    return { util: AsyncStorageUtil(), keyValueStore, phone, userDefaults, report };
  });
}

const systems: System[] = ['android', 'ios'];

describe('permission denials', () => {
  const KEY = 'permissions';
  const SMS = 'android.permission.READ_SMS';
  const CAMERA = 'android.permission.CAMERA';

  test('two denials block a permission until it is granted', async () => {
    const { util, keyValueStore, phone } = install('android');
    expect(await util.fetchBlockedPermissions(KEY, [SMS])).toEqual([]);
    expect(await keyValueStore.get(KEY)).toBe('[]');

    const blocked = [];
    for (const denied of [[SMS, CAMERA], [SMS], [SMS]]) {
      await util.addPermissionsToAsyncStore([SMS, CAMERA], KEY);
      await util.updateExistingPermissionsCountAsyncStore(KEY, denied);
      blocked.push(await util.fetchBlockedPermissions(KEY, [CAMERA, SMS]));
    }
    expect(blocked).toEqual([[], [SMS], [SMS]]);

    phone.modules.Permissions.change({ results: { [SMS]: 'granted' } });
    expect(await util.fetchBlockedPermissions(KEY, [CAMERA, SMS])).toEqual([]);
  });

  test('a missing or damaged record blocks no permission and throws nothing', async () => {
    const { util, keyValueStore } = install('android');
    await util.updateExistingPermissionsCountAsyncStore(KEY, [SMS]);
    expect(await keyValueStore.get(KEY)).toBeNull();
    await keyValueStore.set(KEY, 'no list');
    await util.addPermissionsToAsyncStore([SMS], KEY);
    await util.updateExistingPermissionsCountAsyncStore(KEY, [SMS]);
    expect(await util.fetchBlockedPermissions(KEY, [SMS])).toEqual([]);
  });
});

describe('API origin', () => {
  // The first three ids are in the buckets 49, 50 and 82. The hash of the third one is negative.
  test.each([
    [true, '1', EXPERIMENT_API_ORIGINS[0]],
    [true, '2', EXPERIMENT_API_ORIGINS[1]],
    [true, '0f8fad5b-d9cb-469f-a165-70867728950e', EXPERIMENT_API_ORIGINS[1]],
    [true, '', EXPERIMENT_API_ORIGINS[0]],
    [true, undefined, PRODUCTION_API_ORIGIN],
    [false, '1', PRODUCTION_API_ORIGIN],
  ])('with the experiment on: %p, device %p uses %s', async (isExperimentOn, deviceId, origin) => {
    for (const system of systems) {
      const { util, userDefaults } = install(system, deviceId);
      expect(await util.getAapiBaseUrl()).toBe(PRODUCTION_API_ORIGIN);
      await util.setAapiBaseUrl(isExperimentOn);
      expect(await util.getAapiBaseUrl()).toBe(origin);
      expect(userDefaults()).toEqual(
        system === 'ios' ? { aapi_base_url: PRODUCTION_API_ORIGIN } : {},
      );
    }
  });

  test('the production origin is used if the storage fails, and a write throws', async () => {
    const { util, keyValueStore } = install('android');
    jest.spyOn(keyValueStore, 'get').mockRejectedValue(new Error('disk'));
    jest.spyOn(keyValueStore, 'set').mockRejectedValue(new Error('disk'));
    expect(await util.getAapiBaseUrl()).toBe(PRODUCTION_API_ORIGIN);
    await expect(util.setAapiBaseUrl(false)).rejects.toThrow('disk');
  });
});

test('the NPCI key has to be renewed until the flag is cleared, and storage failures are reported', async () => {
  const { util, keyValueStore, report } = install('android');
  expect(await util.getUpdateNPCIKey()).toBe(true);
  expect(await util.setUpdateNPCIKey(false)).toBe(true);
  expect(await util.getUpdateNPCIKey()).toBe(false);

  jest.spyOn(keyValueStore, 'get').mockRejectedValue(new Error('disk'));
  jest.spyOn(keyValueStore, 'set').mockRejectedValue(new Error('disk'));
  expect(await util.getUpdateNPCIKey()).toBe(false);
  expect(await util.setUpdateNPCIKey(true)).toBe(false);
  const error = '{"name":"Error","message":"disk"}';
  expect(report.mock.calls).toEqual(
    ['getUpdateNPCIKey', 'setUpdateNPCIKey'].map((operation) => [
      'UPI_LITE_UPDATE_NPCI_KEY',
      { detail: `AsyncStorageUtil: ${operation} failed : ${error}`, status: 'FAIL' },
    ]),
  );
});

test('the reward dot counts as displayed only if the exact text is stored', async () => {
  const { util, keyValueStore } = install('android');
  await keyValueStore.set('IS_DOT_DISPLAYED', 'TRUE');
  expect(await util.isRewardDotDisplayed()).toBe(false);
  await util.setRewardDotDisplayed();
  expect(await util.isRewardDotDisplayed()).toBe(true);
});

describe('ledger sync times', () => {
  const times = { oldTransactionsSyncTime: 5, newTransactionsSyncTime: 7 };
  const noTimes = { oldTransactionsSyncTime: null, newTransactionsSyncTime: null };

  test.each([['android', undefined, noTimes] as const, ['ios', {}, {}] as const])(
    'are stored and reset on %s, and a damaged text counts as none',
    async (system, atFirst, afterReset) => {
      const { util, keyValueStore } = install(system);
      expect(await util.retrieveTxnLedgerSyncConfig()).toEqual(atFirst);
      await util.updateTxnLedgerSyncConfig(JSON.stringify(times));
      expect(await util.retrieveTxnLedgerSyncConfig()).toEqual(times);
      await util.updateTxnLedgerSyncConfig(JSON.stringify(noTimes));
      expect(await util.retrieveTxnLedgerSyncConfig()).toEqual(afterReset);
      expect((await keyValueStore.get('TRANSACTION_LEDGER_SYNC_CONFIG')) === null).toBe(
        system === 'ios',
      );
      // A damaged text must not end the sync for good.
      await keyValueStore.set('TRANSACTION_LEDGER_SYNC_CONFIG', '{');
      expect(await util.retrieveTxnLedgerSyncConfig()).toEqual(atFirst);
    },
  );
});

test('on iOS the contact flags are read from the user defaults', async () => {
  const android = install('android');
  expect(await android.util.isContactSynced()).toBe(false);
  expect(await android.util.getIsSyncResetDoneForVpa()).toBeUndefined();
  await android.keyValueStore.set('CONTACT_SYNCED', 'true');
  await android.util.setIsSyncResetDoneForVpa(true);
  expect(await android.util.isContactSynced()).toBe(true);
  expect(await android.util.getIsSyncResetDoneForVpa()).toBe(true);

  const ios = install('ios');
  expect(await ios.util.getIsSyncResetDoneForVpa()).toBe(false);
  await ios.util.setIsSyncResetDoneForVpa(true);
  expect(await ios.util.getIsSyncResetDoneForVpa()).toBe(true);
  ios.phone.modules.UserDefaultsModule.change({ values: { CONTACT_SYNCED: true } });
  expect(await ios.util.isContactSynced()).toBe(true);
});

test('a write succeeds even if its copy for native code fails', async () => {
  const { util, phone, keyValueStore } = install('ios');
  phone.remove('UserDefaultsModule');
  await util.storeTxnLedgerRemoteConfig('{}');
  expect(await util.setIsSyncResetDoneForVpa(true)).toBe(true);
  expect(await keyValueStore.get('TRANSACTION_LEDGER_CONFIG')).toBe('{}');
});
