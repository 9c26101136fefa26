import type { Point } from './keyframes.ts';

/**
 * An outline in the Lottie format: its points `v` and, relative to each point, the handles before
 * it `i` and after it `o`. `c` tells whether the outline is closed.
 */
export type Bezier = { i: Point[]; o: Point[]; v: Point[]; c: boolean };

const operands = { m: 2, l: 2, h: 1, v: 1, c: 6, s: 4, q: 4, t: 2, a: 7, z: 0 } as const;

type Command = keyof typeof operands;

/**
 * Splits path data into commands with their numbers. Path data may leave out a repeated letter and
 * the spaces around the flags of an arc; here each command gets its letter.
 */
function parse(d: string): [letter: string, numbers: number[]][] {
  const parsed: [string, number[]][] = [];
  for (const [, letter = '', body = ''] of d.matchAll(/([a-zA-Z])([^a-zA-Z]*)/g)) {
    const count = operands[letter.toLowerCase() as Command];
    const numbers: number[] = [];
    let rest = body;
    while ((rest = rest.replace(/^[\s,]+/, ''))) {
      const isFlag = count === 7 && [3, 4].includes(numbers.length % 7);
      const token = (isFlag ? /^[01]/ : /^[-+]?(?:\d+\.?\d*|\.\d+)/).exec(rest)?.[0];
      if (token === undefined) throw new Error(`Unreadable path data: ${rest}`);
      numbers.push(Number(token));
      rest = rest.slice(token.length);
    }
    if (count === 0) parsed.push([letter, []]);
    for (let at = 0; count > 0 && at < numbers.length; at += count) {
      const repeated = at > 0 && letter === 'm' ? 'l' : at > 0 && letter === 'M' ? 'L' : letter;
      parsed.push([repeated, numbers.slice(at, at + count)]);
    }
  }
  return parsed;
}

/** Approximates an arc by Bézier curves. Each consists of two handles and an end point. */
function arcCurves(from: Point, numbers: readonly number[], to: Point): [Point, Point, Point][] {
  const [radiusX = 0, , , large = 0, sweep = 0] = numbers;
  const [dx, dy] = [(from[0] - to[0]) / 2, (from[1] - to[1]) / 2];
  const r = Math.max(radiusX, Math.hypot(dx, dy));
  if (r === 0) return [];
  const side = large === sweep ? -1 : 1;
  const reach = (side * Math.sqrt(Math.max(0, r * r - dx * dx - dy * dy))) / Math.hypot(dx, dy);
  const cx = reach * dy + (from[0] + to[0]) / 2;
  const cy = -reach * dx + (from[1] + to[1]) / 2;
  const start = Math.atan2(from[1] - cy, from[0] - cx);
  let turn = Math.atan2(to[1] - cy, to[0] - cx) - start;
  if (sweep && turn < 0) turn += 2 * Math.PI;
  if (!sweep && turn > 0) turn -= 2 * Math.PI;

  const pieces = Math.ceil(Math.abs(turn) / (Math.PI / 2) - 1e-6);
  const step = turn / pieces;
  const handle = (4 / 3) * Math.tan(step / 4) * r;
  const on = (angle: number): Point => [cx + r * Math.cos(angle), cy + r * Math.sin(angle)];
  return Array.from({ length: pieces }, (_, piece) => {
    const [a, b] = [start + piece * step, start + (piece + 1) * step];
    const [p, q] = [on(a), on(b)];
    return [
      [p[0] - handle * Math.sin(a), p[1] + handle * Math.cos(a)],
      [q[0] + handle * Math.sin(b), q[1] - handle * Math.cos(b)],
      q,
    ];
  });
}

const round = (value: number) => Math.round(value * 100) / 100;
const between = (from: Point, to: Point): Point => [round(to[0] - from[0]), round(to[1] - from[1])];

/**
 * Converts SVG path data to outlines. Elliptical arcs and the commands `S` and `T` aren't
 * supported.
 */
export function beziers(d: string): Bezier[] {
  const outlines: Bezier[] = [];
  let at: Point = [0, 0];
  let start: Point = at;
  let current: Bezier | undefined;

  function curve(first: Point, second: Point, end: Point): void {
    if (!current) {
      current = { i: [[0, 0]], o: [], v: [[round(at[0]), round(at[1])]], c: false };
      outlines.push(current);
    }
    current.o.push(between(at, first));
    current.i.push(between(end, second));
    current.v.push([round(end[0]), round(end[1])]);
    at = end;
  }

  for (const [letter, numbers] of parse(d)) {
    const command = letter.toLowerCase() as Command;
    const origin: Point = letter === command ? at : [0, 0];
    const point = (index: number): Point => [
      (numbers[index] ?? 0) + origin[0],
      (numbers[index + 1] ?? 0) + origin[1],
    ];
    switch (command) {
      case 'm':
        at = start = point(0);
        current = undefined;
        break;
      case 'l':
        curve(at, point(0), point(0));
        break;
      case 'h':
        curve(at, [point(0)[0], at[1]], [point(0)[0], at[1]]);
        break;
      case 'v': {
        const end: Point = [at[0], (numbers[0] ?? 0) + origin[1]];
        curve(at, end, end);
        break;
      }
      case 'c':
        curve(point(0), point(2), point(4));
        break;
      case 'q': {
        const [from, pull, end] = [at, point(0), point(2)];
        const towards = (p: Point): Point => [
          p[0] + (2 / 3) * (pull[0] - p[0]),
          p[1] + (2 / 3) * (pull[1] - p[1]),
        ];
        curve(towards(from), towards(end), end);
        break;
      }
      case 'a':
        for (const piece of arcCurves(at, numbers, point(5))) curve(...piece);
        break;
      case 'z':
        if (current) close(current);
        at = start;
        current = undefined;
        break;
      default:
        throw new Error(`Path command ${letter} is not known here`);
    }
  }
  for (const outline of outlines) if (!outline.c) outline.o.push([0, 0]);
  return outlines;
}

/** Closes an outline. If its end lies on its start, the two points become one. */
function close(outline: Bezier): void {
  const { i, o, v } = outline;
  const [first, last] = [v[0], v.at(-1)];
  outline.c = true;
  if (first && last && v.length > 2 && Math.hypot(first[0] - last[0], first[1] - last[1]) < 0.05) {
    v.pop();
    i[0] = i.pop() ?? [0, 0];
  } else {
    o.push([0, 0]);
  }
}
