import { useId, type ReactNode } from 'react';
import { Circle, ClipPath, Defs, G, LinearGradient, Path, Rect, Stop, Svg } from 'react-native-svg';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { WINDOW_HEIGHT, WINDOW_MARGIN, WINDOW_TOP } from '../scanPageSizes';

export interface WindowProps {
  width: number;
  height: number;
  /** Covers the opening while the camera has no picture. */
  isOverlay: boolean;
  /** Moves the opening down, so that the status bar doesn't cover it. */
  windowYOffset: number;
}

interface Look {
  /** Colours from top to bottom. */
  wall: readonly [string, string];
  cover: readonly [string, string];
  /** Drawn over the upper edge of the opening. The middle of that edge is its origin. */
  decoration?: (openingWidth: number) => ReactNode;
}

const RADIUS = 28;

/** A wall with an opening through which the camera is seen. */
export function ScannerWindow({
  width,
  height,
  isOverlay,
  windowYOffset,
  wall,
  cover,
  decoration,
}: WindowProps & Look) {
  // In a browser, an id must not occur in another drawing of the page.
  const id = useId();
  const top = WINDOW_TOP + windowYOffset;
  const opening = {
    x: WINDOW_MARGIN,
    y: top,
    width: width - 2 * WINDOW_MARGIN,
    height: WINDOW_HEIGHT,
  };
  const middle = { x: width / 2, y: top + WINDOW_HEIGHT / 2 };
  return (
    <Svg aria-hidden width={width} height={height}>
      <Defs>
        <Gradient id={`wall${id}`} colors={wall} />
        <Gradient id={`cover${id}`} colors={cover} />
        <ClipPath id={`opening${id}`}>
          <Rect {...opening} rx={RADIUS} />
        </ClipPath>
      </Defs>
      <Path
        d={`M0 0H${width}V${height}H0Z ${roundedRect(opening)}`}
        fillRule="evenodd"
        fill={`url(#wall${id})`}
      />
      {isOverlay && (
        <G clipPath={`url(#opening${id})`}>
          <Rect {...opening} fill={`url(#cover${id})`} />
          {[70, 110, 155, 205].map((r) => (
            <Circle key={r} cx={middle.x} cy={middle.y} r={r} fill="#FFFFFF" opacity={0.05} />
          ))}
        </G>
      )}
      <Rect {...opening} rx={RADIUS} fill="none" stroke="#FFFFFF" strokeWidth={4} />
      <G transform={`translate(${middle.x} ${top})`}>{decoration?.(opening.width)}</G>
    </Svg>
  );
}

export function HalfQrWindow(props: WindowProps) {
  const { color_secondary_25, color_secondary_100, color_secondary_500 } = tesselPalette;
  return (
    <ScannerWindow
      {...props}
      wall={[color_secondary_25, color_secondary_100]}
      cover={['#6F67FF', color_secondary_500]}
    />
  );
}

function Gradient({ id, colors: [from, to] }: { id: string; colors: readonly [string, string] }) {
  return (
    <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
      <Stop offset="0" stopColor={from} />
      <Stop offset="1" stopColor={to} />
    </LinearGradient>
  );
}

function roundedRect({ x, y, width, height }: Record<'x' | 'y' | 'width' | 'height', number>) {
  const corner = (dx: number, dy: number) => `a${RADIUS} ${RADIUS} 0 0 1 ${dx} ${dy}`;
  const across = width - 2 * RADIUS;
  const down = height - 2 * RADIUS;
  return [
    `M${x + RADIUS} ${y}h${across}`,
    `${corner(RADIUS, RADIUS)}v${down}`,
    `${corner(-RADIUS, RADIUS)}h${-across}`,
    `${corner(-RADIUS, -RADIUS)}v${-down}`,
    `${corner(RADIUS, -RADIUS)}z`,
  ].join('');
}
