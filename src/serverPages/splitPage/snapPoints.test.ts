/*
 * Checks the sheet's resting heights for Android and iOS in one run. The module under test is
 * loaded once for each system, with a fixed window and status bar, and the rows then call the
 * matching copy.
 */
import { loadAs } from '@/testing/phoneVariants';
import type * as SnapPoints from './snapPoints';

const HEIGHT = 812;
const load = (system: 'android' | 'ios') =>
  loadAs(system, () => {
    const { Dimensions } = jest.requireActual<typeof import('react-native')>('react-native');
    const size = { width: 375, height: HEIGHT, scale: 1, fontScale: 1 };
    Dimensions.set({ window: size, screen: size });
    jest.doMock('@/platform/system/statusBarHeight', () => ({ statusBarHeight: 24 }));
    // Loaded last, because `windowHeight` and `statusBarHeight` are imported as plain values. The
    // size and the mock have to be in place before.
    return require('./snapPoints') as typeof SnapPoints;
  });
const phones = { android: load('android'), ios: load('ios') };

// The third row gives 402. A first slot of 900 leaves less than nothing, so the minimum of 72
// applies. One of 20 would leave 682, which is cut to 609 - 72 = 537.
test.each([
  ['android', 0, false, HEIGHT * 0.34],
  ['android', 300, undefined, HEIGHT * 0.34],
  // Layout sizes are a unit smaller on Android, for example 63 in place of 64.
  ['android', 300, false, HEIGHT - 63 - 300 - 24 - 23],
  ['android', 300, true, HEIGHT - 63 - 300 - 24 - 43],
  ['android', 900, false, 72],
  ['android', 20, false, HEIGHT * 0.75 - 72],
  ['ios', 0, false, HEIGHT * 0.16],
  ['ios', 300, false, HEIGHT - (26 + 47) - 300 - 47 + 16],
] as const)(
  'on %s, with a first slot of height %d and hardware buttons: %s, the sheet is %d high',
  (system, firstSlotHeight, bottomHardwareButtonsPresent, height) => {
    const topInset = system === 'ios' ? 47 : 0;
    const measures = { firstSlotHeight, bottomHardwareButtonsPresent, topInset };
    expect(phones[system].snapPoints(measures)).toEqual([height, '75%']);
  },
);
