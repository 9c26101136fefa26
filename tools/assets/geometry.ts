/** Functions that return SVG path data for outlines. Icons, pictures and animations share them. */

export function short(value: number): string {
  // Keeps two decimals at most and no trailing zeros: 2.3456 gives "2.35" and 4 gives "4".
  return String(Math.round(value * 100) / 100);
}

export function circle(cx: number, cy: number, r: number): string {
  const d = short(2 * r);
  // Two half circles are needed, because an arc that ends where it starts draws nothing.
  const arc = `a${short(r)} ${short(r)} 0 0 1`;
  return `M${short(cx)} ${short(cy - r)}${arc} 0 ${d}${arc} 0 -${d}z`;
}

export function box(x: number, y: number, width: number, height: number, radius = 0): string {
  // The sides lose a radius at each end: a width of 16 with radius 2.5 leaves 11. The radius may
  // be at most half the shorter side, since the path puts its own minus sign before these lengths.
  const across = short(width - 2 * radius);
  const down = short(height - 2 * radius);
  const r = short(radius);
  const corner = (dx: string, dy: string) => (radius ? `a${r} ${r} 0 0 1 ${dx} ${dy}` : '');
  return [
    `M${short(x + radius)} ${short(y)}h${across}${corner(r, r)}`,
    `v${down}${corner(`-${r}`, r)}`,
    `h-${across}${corner(`-${r}`, `-${r}`)}`,
    `v-${down}${corner(r, `-${r}`)}z`,
  ].join('');
}

/**
 * Points at equal angles around a centre, beginning at the top. Their distances from the centre
 * cycle through `radii`.
 */
function pointsAround(cx: number, cy: number, radii: readonly number[], count: number): string[] {
  return Array.from({ length: count }, (_, index) => {
    // The quarter turn back puts the first point at the top; y grows downwards, so the rest follow
    // clockwise.
    const angle = (index / count) * 2 * Math.PI - Math.PI / 2;
    const radius = radii[index % radii.length] ?? 0;
    return `${short(cx + radius * Math.cos(angle))} ${short(cy + radius * Math.sin(angle))}`;
  });
}

export function gear(cx: number, cy: number, outer: number, inner: number): string {
  // Four radii over 32 points make eight teeth.
  return `M${pointsAround(cx, cy, [outer, outer, inner, inner], 32).join('L')}z`;
}

/** A badge with a scalloped edge. */
export function seal(cx: number, cy: number, radius: number): string {
  const scallops = 10;
  const points = pointsAround(cx, cy, [radius], scallops);
  // Half the gap between neighbouring points, plus 12 percent, which makes each scallop flatter
  // than a half circle. For radius 10 this is 3.46.
  const bulge = short(radius * Math.sin(Math.PI / scallops) * 1.12);
  // The first point comes again at the end, so the last arc closes the edge.
  const arcs = [...points.slice(1), points[0]].map((point) => `A${bulge} ${bulge} 0 0 1 ${point}`);
  return `M${points[0]}${arcs.join('')}z`;
}

/** A four-pointed sparkle. */
export function sparkle(cx: number, cy: number, radius: number): string {
  // For radius 10 the curves bend at 1.6 from the centre on each axis, which pulls the sides
  // inwards.
  const [r, n] = [short(radius), short(radius * 0.16)];
  const away = short(radius * 0.84);
  return [
    `M${short(cx)} ${short(cy - radius)}`,
    `q${n} ${away} ${r} ${r}q-${away} ${n} -${r} ${r}`,
    `q-${n} -${away} -${r} -${r}q${away} -${n} ${r} -${r}z`,
  ].join('');
}
