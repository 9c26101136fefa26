export type Point = readonly [number, number];

/** How a value approaches a keyframe: the two handles of a cubic Bézier curve, as in CSS. */
const easings = {
  linear: [0.33, 0.33, 0.67, 0.67],
  smooth: [0.45, 0, 0.55, 1],
  out: [0.16, 0.84, 0.44, 1],
  in: [0.55, 0, 0.85, 0.35],
  /** Overshoots the value a little and comes back. */
  spring: [0.34, 1.56, 0.64, 1],
} as const;

type Key<Value> = readonly [frame: number, value: Value, arrival?: keyof typeof easings];

export type Keyed<Value> = { readonly keys: readonly Key<Value>[] };

/** A constant value, or one that changes from keyframe to keyframe. */
export type Animated<Value> = Value | Keyed<Value>;

export function keys<Value>(...list: Key<Value>[]): Keyed<Value> {
  return { keys: list };
}

export function isKeyed<Value>(value: Animated<Value>): value is Keyed<Value> {
  return (
    typeof value === 'object' && value !== null && 'keys' in value && Array.isArray(value.keys)
  );
}

export function mapAnimated<From, To>(
  value: Animated<From>,
  map: (value: From) => To,
): Animated<To> {
  return isKeyed(value)
    ? keys(...value.keys.map(([frame, at, arrival]): Key<To> => [frame, map(at), arrival]))
    : map(value);
}

/** The value as a property of the Lottie format. */
export function property(value: Animated<number | readonly number[]>): object {
  if (!isKeyed(value)) return { a: 0, k: value };
  const k = value.keys.map(([t, at], index) => {
    const next = value.keys[index + 1];
    const s = [at].flat();
    if (!next) return { t, s };
    const [x1, y1, x2, y2] = easings[next[2] ?? 'smooth'];
    return { t, s, o: { x: [x1], y: [y1] }, i: { x: [x2], y: [y2] } };
  });
  return { a: 1, k };
}
