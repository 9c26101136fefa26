import { DefaultGravitySensorConfig as config } from '@/platform/remoteConfig/defaults/scanSettings';
import { GRAVITY_SENSOR_EVENT } from '../contracts/scanner';
import { gravitySensorModule, listenToGravity } from './gravitySensor';

const EARTH = 9.80665;
let mockRead: ((reading: object) => void) | undefined;
jest.mock('expo-sensors', () => ({
  Accelerometer: {
    setUpdateInterval: () => undefined,
    addListener: (listener: typeof mockRead) => {
      mockRead = listener;
      return { remove: () => (mockRead = undefined) };
    },
  },
}));

/**
 * Holds the phone still so that `y` measures this gravity in m/s². The rest of the gravity is on
 * `z`.
 */
function hold(y: number) {
  const reading = { x: 0, y: y / EARTH, z: Math.sqrt(EARTH ** 2 - y ** 2) / EARTH };
  for (let count = 0; count < 10; count += 1) {
    mockRead?.(reading);
  }
}

test('only raising the phone and laying it down are reported, not every movement', async () => {
  const heard: unknown[] = [];
  listenToGravity(GRAVITY_SENSOR_EVENT, (event) => heard.push(event));
  await gravitySensorModule.initialise(
    config.xAxisThreshold,
    config.yAxisThreshold,
    config.subsequentYAxisThreshold,
    config.zAxisThreshold,
    config.minimumUpdateDifference,
    config.subsequentDelta,
    config.throttleInMillis,
  );
  await gravitySensorModule.startUpdates();
  const heardAt = (y: number) => {
    heard.length = 0;
    hold(y);
    return [...heard];
  };
  expect(heardAt(0)).toEqual([]);
  mockRead?.({ x: 0, y: 1.2, z: 1 });
  expect(heardAt(0)).toEqual([]);
  expect(heardAt(6.5)).toEqual([{ isVertical: true }]);
  expect(heardAt(9.8)).toEqual([]);
  expect(heardAt(6.2)).toEqual([]);
  expect(heardAt(3)).toEqual([{ isVertical: false }]);
  // After the first time, the threshold is higher.
  expect(heardAt(6.5)).toEqual([]);
  expect(heardAt(8)).toEqual([{ isVertical: true }]);
  // Another page opens, which also has to learn that the phone is upright.
  await gravitySensorModule.startUpdates();
  expect(heardAt(8)).toEqual([{ isVertical: true }]);

  await gravitySensorModule.stopUpdates();
  expect(mockRead).toBeUndefined();
});
