import { box, circle, sparkle } from '../geometry.ts';
import { line } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { area, place, stroke } from './svg.ts';

const { deep, violet, iris, lilac, mist, white, green } = palette;

/** The pale disc behind every illustration, with a shadow at its bottom. */
export function ground(cx: number, cy: number, r: number): string {
  return [
    area(circle(cx, cy, r), mist),
    area(circle(cx + r * 0.88, cy - r * 0.62, r * 0.13), lilac),
    area(circle(cx - r * 0.96, cy + r * 0.3, r * 0.08), green),
    area(sparkle(cx - r * 0.78, cy - r * 0.72, r * 0.17), iris),
    `<ellipse cx="${cx}" cy="${cy + r * 0.86}" rx="${r * 0.62}" ry="${r * 0.07}" fill="${lilac}"/>`,
  ].join('');
}

/**
 * A phone with its top left corner at (x, y). The coordinates of `screen` are relative to that
 * corner.
 */
export function phone(x: number, y: number, width: number, height: number, screen = ''): string {
  const frame = [
    area(box(0, 0, width, height, 13), deep),
    area(box(4, 4, width - 8, height - 8, 9.5), white),
    area(box(width / 2 - 8, 7.5, 16, 4, 2), deep),
  ];
  return place(frame.join('') + screen, x, y);
}

export function bars(
  x: number,
  y: number,
  widths: readonly number[],
  color: string = lilac,
): string {
  return widths.map((width, row) => area(box(x, y + row * 11, width, 5, 2.5), color)).join('');
}

/** A sheet of paper with a folded corner and lines of writing. */
export function sheet(x: number, y: number, width: number, height: number, rows = 4): string {
  const fold = 16;
  const outline = `M8 0h${width - 8 - fold}l${fold} ${fold}v${height - fold - 8}a8 8 0 0 1 -8 8h-${width - 16}a8 8 0 0 1 -8 -8v-${height - 16}a8 8 0 0 1 8 -8z`;
  const widths = Array.from({ length: rows }, (_, row) => (width - 26) * (row % 2 ? 0.7 : 1));
  return place(
    [
      area(outline, white),
      area(`M${width - fold} 0l${fold} ${fold}h-${fold - 5}a5 5 0 0 1 -5 -5z`, iris),
      area(circle(20, 20, 7), green),
      bars(13, 36, widths),
    ].join(''),
    x,
    y,
  );
}

export function magnifier(x: number, y: number, r: number, inside = ''): string {
  const reach = r * 0.74;
  return [
    stroke(`M${x + reach} ${y + reach}l${r * 0.78} ${r * 0.78}`, deep, r * 0.36),
    area(circle(x, y, r), white),
    area(circle(x, y, r), violet, 0.12),
    stroke(circle(x, y, r), violet, r * 0.2),
    stroke(
      `M${x - r * 0.55} ${y - r * 0.1}a${r * 0.56} ${r * 0.56} 0 0 1 ${r * 0.45} -${r * 0.45}`,
      white,
      r * 0.13,
    ),
    inside,
  ].join('');
}

/** A round badge with a line glyph. A white ring separates it from the picture behind it. */
export function badge(x: number, y: number, r: number, color: string, glyph: string): string {
  const scale = (r * 1.5) / 24;
  return [
    area(circle(x, y, r + 4), white),
    area(circle(x, y, r), color),
    place(stroke(glyph, white, 2.8), x - 12 * scale, y - 12 * scale, scale),
  ].join('');
}

export function cloud(x: number, y: number, scale: number, color: string): string {
  return place(
    area('M22 62a20 20 0 0 1 -2 -40a27 27 0 0 1 51 -5a22.5 22.5 0 0 1 9 45z', color),
    x,
    y,
    scale,
  );
}

/** A person's head and shoulders in a disc. */
export function portrait(x: number, y: number, r: number, color: string): string {
  return [
    area(circle(x, y, r + 3), white),
    area(circle(x, y, r), color),
    area(circle(x, y - r * 0.22, r * 0.33), white),
    area(
      `M${x - r * 0.58} ${y + r * 0.62}a${r * 0.62} ${r * 0.62} 0 0 1 ${r * 1.16} 0a${r * 0.85} ${r * 0.85} 0 0 1 -${r * 1.16} 0z`,
      white,
    ),
  ].join('');
}

export function paymentCard(width: number, color: string, accent: string): string {
  const height = width * 0.63;
  return [
    area(box(0, 0, width, height, width * 0.09), color),
    area(
      `M${width * 0.55} 0h${width * 0.36}a${width * 0.09} ${width * 0.09} 0 0 1 ${width * 0.09} ${width * 0.09}v${height - width * 0.18}a${width * 0.09} ${width * 0.09} 0 0 1 -${width * 0.09} ${width * 0.09}h-${width * 0.66}z`,
      white,
      0.1,
    ),
    area(box(width * 0.09, height * 0.2, width * 0.15, height * 0.18, width * 0.03), accent),
    area(box(width * 0.09, height * 0.66, width * 0.4, height * 0.09, height * 0.045), white, 0.85),
    area(sparkle(width * 0.83, height * 0.74, width * 0.1), accent),
  ].join('');
}

export function coin(x: number, y: number, r: number): string {
  const scale = (r * 1.15) / 24;
  return [
    area(circle(x, y, r), green),
    stroke(circle(x, y, r * 0.8), white, r * 0.07, 0.8),
    place(stroke(line.rupee, deep, 2.6), x - 12 * scale, y - 12 * scale, scale),
  ].join('');
}
