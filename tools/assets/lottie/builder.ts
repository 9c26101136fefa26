import { mapAnimated, property, type Animated, type Point } from './keyframes.ts';
import { beziers } from './svgPath.ts';

export { keys } from './keyframes.ts';

/** An outline or a group of them, in the Lottie format. */
export type Node = { readonly ty: 'gr'; readonly it: readonly object[] };

/** How a part moves as a whole. `turn` and `scale` are applied around its `pivot`. */
export type Motion = {
  pivot?: Point;
  move?: Animated<Point>;
  /** 1 is the size as drawn. */
  scale?: Animated<number> | Animated<Point>;
  turn?: Animated<number>;
  /** From 0 (invisible) to 1. */
  opacity?: Animated<number>;
};

export type Look = Motion & {
  fill?: string;
  stroke?: string;
  width?: number;
  /** Which part of the line is drawn, from 0, its start, to 1. */
  draw?: Animated<Point>;
};

const percent = (value: number) => value * 100;

function transform({
  pivot = [0, 0],
  move = [0, 0],
  scale = 1,
  turn = 0,
  opacity = 1,
}: Motion): object {
  const size = mapAnimated(scale as Animated<number | Point>, (value): Point =>
    typeof value === 'number'
      ? [percent(value), percent(value)]
      : [percent(value[0]), percent(value[1])],
  );
  return {
    a: property(pivot),
    p: property(mapAnimated(move, ([x, y]): Point => [pivot[0] + x, pivot[1] + y])),
    s: property(size),
    r: property(turn),
    o: property(mapAnimated(opacity, percent)),
  };
}

function colour(hex: string): object {
  const channels = [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255);
  return property([...channels.map((channel) => Math.round(channel * 1000) / 1000), 1]);
}

function trim(draw: Animated<Point>): object {
  return {
    ty: 'tm',
    s: property(mapAnimated(draw, ([from]) => percent(from))),
    e: property(mapAnimated(draw, ([, to]) => percent(to))),
    o: property(0),
    m: 1,
  };
}

/** Turns SVG path data into an outline with colours and motion. */
export function shape(d: string, { fill, stroke, width = 2, draw, ...motion }: Look): Node {
  const parts: object[] = beziers(d).map((k) => ({ ty: 'sh', ks: { a: 0, k } }));
  if (draw) parts.push(trim(draw));
  if (stroke) {
    parts.push({ ty: 'st', c: colour(stroke), o: property(100), w: property(width), lc: 2, lj: 2 });
  }
  if (fill) parts.push({ ty: 'fl', c: colour(fill), o: property(100), r: 2 });
  return { ty: 'gr', it: [...parts, { ty: 'tr', ...transform(motion) }] };
}

/** Groups parts that move together. The first one is drawn behind the others. */
export function group(parts: readonly Node[], motion: Motion = {}): Node {
  return { ty: 'gr', it: [...parts.toReversed(), { ty: 'tr', ...transform(motion) }] };
}

export type Animation = {
  width: number;
  height: number;
  frames: number;
  fps?: number;
  /** The first part is drawn behind the others. */
  parts: readonly Node[];
};

/** The complete Lottie document of an animation. */
export function lottieDocument(
  name: string,
  { width, height, frames, fps = 60, parts }: Animation,
): object {
  const layer = {
    ddd: 0,
    ind: 1,
    ty: 4,
    nm: name,
    sr: 1,
    ks: {
      o: property(100),
      r: property(0),
      p: property([0, 0, 0]),
      a: property([0, 0, 0]),
      s: property([100, 100, 100]),
    },
    ao: 0,
    shapes: parts.toReversed(),
    ip: 0,
    op: frames,
    st: 0,
    bm: 0,
  };
  return {
    v: '5.7.0',
    fr: fps,
    ip: 0,
    op: frames,
    w: width,
    h: height,
    nm: name,
    ddd: 0,
    assets: [],
    layers: [layer],
  };
}
