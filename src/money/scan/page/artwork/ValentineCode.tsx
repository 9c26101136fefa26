import { Path, Svg } from 'react-native-svg';
import { HEART } from './SeasonalWindows';
import type { CodeProps } from './themes';

const FRAME =
  'M4 8.5V6.5A2.5 2.5 0 0 1 6.5 4h2M15.5 4h2A2.5 2.5 0 0 1 20 6.5v2M20 15.5v2a2.5 2.5 0 0 1-2.5 2.5h-2M8.5 20h-2A2.5 2.5 0 0 1 4 17.5v-2';
const SQUARES = 'M7.6 7.6h3v3h-3zM13.4 7.6h3v3h-3zM7.6 13.4h3v3h-3z';

/** A drawing of a QR code with a heart in one corner. */
export function ValentineCode({ width, height, style }: CodeProps) {
  return (
    <Svg
      aria-hidden
      viewBox="0 0 24 24"
      width={width}
      height={height}
      fill="none"
      stroke="#FFFFFF"
      strokeLinecap="round"
      strokeLinejoin="round"
      style={style}
    >
      <Path d={FRAME} strokeWidth={1.75} />
      <Path d={SQUARES} strokeWidth={1.25} />
      <Path d={HEART} transform="translate(15.1 12.7) scale(0.2)" fill="#FFFFFF" />
    </Svg>
  );
}
