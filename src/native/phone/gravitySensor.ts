import { Accelerometer, type AccelerometerMeasurement } from 'expo-sensors';
import {
  GRAVITY_SENSOR_EVENT,
  type GravitySensorEvent,
  type GravitySensorModule,
} from '../contracts/scanner';
import { createSignal } from '../signal';

/** Metres per second squared. The library counts in multiples of it. */
const EARTH = 9.80665;
/** The library's own pace, in milliseconds: faster readings would only cost the battery. */
const SHORTEST_PAUSE = 100;

type Pull = Readonly<Record<'x' | 'y' | 'z', number>>;

interface Thresholds {
  x: number;
  y: number;
  laterY: number;
  z: number;
  difference: number;
  fall: number;
}

/** How the phone is held, as far as its last movement has told. */
interface Hold {
  isUpright: boolean;
  wasRaised: boolean;
  pull?: Pull;
}

/** How the phone is held once the earth pulls at it as told. */
function nextHold(before: Hold, pull: Pull, limits: Thresholds): Hold {
  const { pull: last } = before;
  if (last && axes.every((axis) => Math.abs(pull[axis] - last[axis]) < limits.difference)) {
    return before;
  }
  const raisedFrom = before.wasRaised ? limits.laterY : limits.y;
  const isUpright =
    Math.abs(pull.x) <= limits.x &&
    Math.abs(pull.z) <= limits.z &&
    pull.y >= (before.isUpright ? raisedFrom - limits.fall : raisedFrom);
  return { isUpright, wasRaised: before.wasRaised || isUpright, pull };
}

const axes = ['x', 'y', 'z'] as const;

let thresholds: Thresholds | undefined;
let hold: Hold = { isUpright: false, wasRaised: false };
let steadyPull: Pull | undefined;
let readings: { remove: () => void } | undefined;
const turned = createSignal<GravitySensorEvent>();

export const gravitySensorModule: GravitySensorModule = {
  async initialise(x, y, laterY, z, difference, fall, throttleInMillis) {
    thresholds = { x, y, laterY, z, difference, fall };
    Accelerometer.setUpdateInterval(Math.max(SHORTEST_PAUSE, throttleInMillis));
  },
  async startUpdates() {
    // Each page begins with its camera closed, and has to hear that the phone is upright already.
    hold = { isUpright: false, wasRaised: hold.wasRaised };
    readings ??= Accelerometer.addListener(read);
  },
  async stopUpdates() {
    readings?.remove();
    readings = undefined;
    steadyPull = undefined;
  },
};

export function listenToGravity(event: string, listener: (payload: unknown) => void): () => void {
  return event === GRAVITY_SENSOR_EVENT ? turned.listen(listener) : () => undefined;
}

function read(reading: AccelerometerMeasurement): void {
  if (!thresholds) {
    return;
  }
  steadyPull = steady(reading, steadyPull);
  const { isUpright } = hold;
  hold = nextHold(hold, steadyPull, thresholds);
  if (hold.isUpright !== isUpright) {
    turned.send({ isVertical: hold.isUpright });
  }
}

/** The sensor also feels each jerk of the hand, which is over by the next reading. */
function steady(reading: AccelerometerMeasurement, before?: Pull): Pull {
  const along = (axis: keyof Pull) => {
    const now = reading[axis] * EARTH;
    return before ? (before[axis] + now) / 2 : now;
  };
  return { x: along('x'), y: along('y'), z: along('z') };
}
