import { short } from '../geometry.ts';

/** A picture. Its size is in layout units, and `density` is the number of pixels per unit. */
export type Picture = {
  width: number;
  height: number;
  density: number;
  content: string;
};

export function picture(width: number, height: number, content: string, density = 3): Picture {
  return { width, height, density, content };
}

export function svgOf({ width, height, content }: Picture): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`;
}

export function area(d: string, fill: string, opacity = 1): string {
  return `<path d="${d}" fill="${fill}" fill-rule="evenodd"${opacity < 1 ? ` opacity="${opacity}"` : ''}/>`;
}

export function stroke(d: string, color: string, width: number, opacity = 1): string {
  return `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${opacity < 1 ? ` opacity="${opacity}"` : ''}/>`;
}

/** Moves `content` to (x, y), and scales and rotates it around its own origin. */
export function place(content: string, x: number, y: number, scale = 1, angle = 0): string {
  const turn = angle ? ` rotate(${angle})` : '';
  return `<g transform="translate(${short(x)} ${short(y)})${turn} scale(${short(scale)})">${content}</g>`;
}

type TextLook = {
  size: number;
  color: string;
  weight?: number;
  anchor?: 'start' | 'middle' | 'end';
};

export function text(value: string, x: number, y: number, look: TextLook): string {
  const { size, color, weight = 600, anchor = 'middle' } = look;
  return `<text x="${x}" y="${y}" font-family="Anek Latin" font-size="${size}" font-weight="${weight}" text-anchor="${anchor}" fill="${color}">${value}</text>`;
}

/** A colour gradient. It runs straight down unless `angle` gives another direction in degrees. */
export function gradient(
  id: string,
  stops: readonly (readonly [offset: number, color: string, opacity?: number])[],
  angle = 90,
): string {
  const marks = stops.map(
    ([offset, color, opacity = 1]) =>
      `<stop offset="${offset}" stop-color="${color}" stop-opacity="${opacity}"/>`,
  );
  return `<defs><linearGradient id="${id}" gradientTransform="rotate(${angle} .5 .5)">${marks.join('')}</linearGradient></defs>`;
}
