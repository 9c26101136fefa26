/*
 * Draws the picture of the referral button from vector shapes in palette colours, on a canvas of
 * 106 by 32 units.
 */
import { Circle, Path, Rect, Svg } from 'react-native-svg';
import { tesselPalette } from '@/designsystem/tokens/colors';

const { white, color_primary_500, color_pink_500, color_secondary_500 } = tesselPalette;

/**
 * A drawing of a gift for a friend. Its upper right corner is empty, so that a label fits there.
 */
export function ReferralButton({ width, height }: { width: number; height: number }) {
  // The shapes use canvas units, so another size needs no new paths: at 212 by 64 each unit is
  // doubled. Later shapes cover earlier ones, so the background comes first. Screen readers skip
  // the drawing, and the area around it must carry the label.
  return (
    <Svg
      aria-hidden
      width={width}
      height={height}
      viewBox="0 0 106 32"
      fill="none"
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <Rect width={106} height={32} rx={16} fill={color_secondary_500} />
      <Path d="M15 16h14v8.5h-14zM13.5 12h17v4h-17z" fill={white} />
      <Path d="M20.5 12h3v12.5h-3z" fill={color_pink_500} />
      <Path
        d="M22 11.5c-5 0-6.5-5-3.5-5 2 0 3.5 3 3.5 5zM22 11.5c5 0 6.5-5 3.5-5-2 0-3.5 3-3.5 5z"
        stroke={white}
        strokeWidth={1.5}
      />
      <Path d="M37 16.5h11M44 12.5l4 4-4 4" stroke={white} strokeWidth={2} />
      <Circle cx={62} cy={12} r={4} fill={color_primary_500} />
      <Path d="M55 24.5a7 7 0 0 1 14 0z" fill={color_primary_500} />
      <Path d="M84 12l4.5 4.5-4.5 4.5" stroke={white} strokeWidth={2} />
    </Svg>
  );
}
