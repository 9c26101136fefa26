/*
 * Runs the same four calls of the fallback store on both systems and compares their answers and
 * the number of native calls.
 */
import { loadAs } from '@/testing/phoneVariants';

test.each([
  ['android', [true, 'text', true, null], 4],
  ['ios', [false, null, false, null], 0],
] as const)(
  'on %s, to store, read, remove and read a text in the fallback returns %j',
  async (system, answers, calls) => {
    const { manager, phone } = loadAs(system, () => ({
      manager: (require('./secureStore') as typeof import('./secureStore')).EncryptedStorageManager,
      phone: (require('@/native/simulated/phone') as typeof import('@/native/simulated/phone'))
        .phone,
    }));
    // The calls are awaited in order, so the last read comes after the removal.
    expect([
      await manager.setItem('upi_key', 'text'),
      await manager.getItem('upi_key'),
      await manager.removeItem('upi_key'),
      await manager.getItem('upi_key'),
    ]).toEqual(answers);
    // On iOS the platform check answers before native code is reached.
    expect(phone.calls('EncryptedStorage')).toHaveLength(calls);
  },
);
