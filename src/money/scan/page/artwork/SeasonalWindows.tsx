import type { ReactNode } from 'react';
import { Circle, G, Path } from 'react-native-svg';
import { ScannerWindow, type WindowProps } from './ScannerWindow';

export function ChristmasWindow(props: WindowProps) {
  return (
    <ScannerWindow
      {...props}
      wall={['#F7FBF8', '#E3F1E8']}
      cover={['#2C8A5F', '#0F4A31']}
      decoration={(width) => (
        <>
          <Path d={garland(width)} fill="none" stroke="#1D6B45" strokeWidth={9} />
          <Path
            d={garland(width)}
            fill="none"
            stroke="#3FA06F"
            strokeWidth={17}
            strokeDasharray="1.5 3.5"
          />
          <Ornaments width={width}>
            {(index) => (
              <>
                <Path d="M0 0v7" stroke="#E8C877" strokeWidth={1.5} />
                <Circle cy={13} r={7} fill={index % 2 ? '#E9B949' : '#D8343F'} />
                <Circle cx={-2} cy={10.5} r={1.8} fill="#FFFFFF" opacity={0.7} />
              </>
            )}
          </Ornaments>
        </>
      )}
    />
  );
}

export const HEART = 'M0 5C-3-2-13-1-12 8-11 15-4 19 0 23 4 19 11 15 12 8 13-1 3-2 0 5Z';

export function ValentineWindow(props: WindowProps) {
  return (
    <ScannerWindow
      {...props}
      wall={['#FFF7FA', '#FFE3EC']}
      cover={['#F7699A', '#C9245F']}
      decoration={(width) => (
        <>
          <Path d={garland(width)} fill="none" stroke="#E58AA8" strokeWidth={1.5} />
          <Ornaments width={width}>
            {(index) => (
              <Path
                d={HEART}
                transform={`scale(${index % 2 ? 0.7 : 0.95})`}
                fill={index % 2 ? '#FFB3C8' : '#E5376F'}
                stroke="#FFFFFF"
              />
            )}
          </Ornaments>
        </>
      )}
    />
  );
}

const flags = ['#FF9933', '#FFFFFF', '#138808'];

export function RepublicDayWindow(props: WindowProps) {
  return (
    <ScannerWindow
      {...props}
      wall={['#FFFAF3', '#EDF6EC']}
      cover={['#3A4CB8', '#1B2466']}
      decoration={(width) => (
        <>
          <Ornaments width={width}>
            {(index) => (
              <Path
                d="M-11 0H11L0 20Z"
                fill={flags[index % flags.length]}
                stroke="#D5D9E2"
                strokeWidth={0.75}
                strokeLinejoin="round"
              />
            )}
          </Ornaments>
          <Path d={garland(width)} fill="none" stroke="#8A93B5" strokeWidth={1.5} />
        </>
      )}
    />
  );
}

// Each garland hangs across the opening in several arcs.

const ARCS = 3;
const DEPTH = 11;
/** The garland's ends are fixed to the wall, a little above the opening. */
const RISE = 9;

function garland(width: number): string {
  const arcWidth = width / ARCS;
  return `M${-width / 2} ${-RISE}${`q${arcWidth / 2} ${2 * DEPTH} ${arcWidth} 0`.repeat(ARCS)}`;
}

const PIECES = 12;

/** Repeats an ornament along the garland. */
function Ornaments({ width, children }: { width: number; children: (index: number) => ReactNode }) {
  return Array.from({ length: PIECES }, (_, index) => {
    const position = (index + 0.5) / PIECES;
    const positionInArc = (position * ARCS) % 1;
    const x = (position - 0.5) * width;
    const y = 4 * DEPTH * positionInArc * (1 - positionInArc) - RISE;
    return (
      <G key={index} transform={`translate(${x} ${y})`}>
        {children(index)}
      </G>
    );
  });
}
