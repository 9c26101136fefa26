import { Accelerometer, type AccelerometerMeasurement } from 'expo-sensors';
import {
  GRAVITY_SENSOR_EVENT,
  type GravitySensorEvent,
  type GravitySensorModule,
} from '../contracts/scanner';
import { createSignal } from '../signal';

/** Standard gravity in m/s². The library's readings are multiples of it. */
const EARTH = 9.80665;
/**
 * Milliseconds. This is the library's default on Android. Faster readings would only use more
 * battery.
 */
const SHORTEST_INTERVAL = 100;

/** The gravity along each axis, in m/s². */
type Gravity = Readonly<Record<'x' | 'y' | 'z', number>>;

interface Thresholds {
  x: number;
  y: number;
  laterY: number;
  z: number;
  difference: number;
  /** How far `y` has to fall below its threshold until the phone is no longer upright. */
  fall: number;
}

/** How the phone is held since its last movement. */
interface Hold {
  isUpright: boolean;
  /** Whether the phone has been upright since the app was started. */
  wasRaised: boolean;
  gravity?: Gravity;
}

/** Returns how the phone is held after a new reading. */
function nextHold(before: Hold, gravity: Gravity, limits: Thresholds): Hold {
  const { gravity: last } = before;
  if (last && axes.every((axis) => Math.abs(gravity[axis] - last[axis]) < limits.difference)) {
    return before;
  }
  const raisedFrom = before.wasRaised ? limits.laterY : limits.y;
  const isUpright =
    Math.abs(gravity.x) <= limits.x &&
    Math.abs(gravity.z) <= limits.z &&
    gravity.y >= (before.isUpright ? raisedFrom - limits.fall : raisedFrom);
  return { isUpright, wasRaised: before.wasRaised || isUpright, gravity };
}

const axes = ['x', 'y', 'z'] as const;

let thresholds: Thresholds | undefined;
let hold: Hold = { isUpright: false, wasRaised: false };
let smoothGravity: Gravity | undefined;
let readings: { remove: () => void } | undefined;
const whenTurned = createSignal<GravitySensorEvent>();

export const gravitySensorModule: GravitySensorModule = {
  async initialise(x, y, laterY, z, difference, fall, throttleInMillis) {
    thresholds = { x, y, laterY, z, difference, fall };
    Accelerometer.setUpdateInterval(Math.max(SHORTEST_INTERVAL, throttleInMillis));
  },
  async startUpdates() {
    // Each page starts with its camera closed. If the phone is already upright, the page has to
    // learn that.
    hold = { isUpright: false, wasRaised: hold.wasRaised };
    readings ??= Accelerometer.addListener(read);
  },
  async stopUpdates() {
    readings?.remove();
    readings = undefined;
    smoothGravity = undefined;
  },
};

export function listenToGravity(event: string, listener: (payload: unknown) => void): () => void {
  return event === GRAVITY_SENSOR_EVENT ? whenTurned.listen(listener) : () => undefined;
}

function read(reading: AccelerometerMeasurement): void {
  if (!thresholds) {
    return;
  }
  smoothGravity = smoothed(reading, smoothGravity);
  const { isUpright } = hold;
  hold = nextHold(hold, smoothGravity, thresholds);
  if (hold.isUpright !== isUpright) {
    whenTurned.send({ isVertical: hold.isUpright });
  }
}

/** Averages the readings, because the sensor also measures short jerks of the hand. */
function smoothed(reading: AccelerometerMeasurement, before?: Gravity): Gravity {
  const along = (axis: keyof Gravity) => {
    const now = reading[axis] * EARTH;
    return before ? (before[axis] + now) / 2 : now;
  };
  return { x: along('x'), y: along('y'), z: along('z') };
}
