/*
 * Draws a rounded button with a scanner icon and a text, and hands each press to its caller. It
 * keeps no state, so the page decides when the button is there and what it opens.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '@/designsystem/icons/Icon';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';

/**
 * A button at the top of a page that opens the scanner once the page's own scanner is out of view.
 */
export function BrandPill({ onPress }: { onPress: () => void }) {
  return (
    <Pressable role="button" style={styles.pill} onPress={onPress}>
      <Icon name="QRWithScanner" width={24} height={24} />
      <TextView variant={TypographyVariant.Body1} weight={FontWeight.Bold} style={styles.text}>
        zeniUPI
      </TextView>
    </Pressable>
  );
}

const { normalizeHorizontal } = tesselDimension;

/**
 * Centring the pill itself keeps it as wide as its content in a column. The radius is far more
 * than half the height, which makes the ends fully round.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: normalizeHorizontal(8),
    paddingHorizontal: normalizeHorizontal(16),
    paddingVertical: normalizeHorizontal(8),
    borderRadius: 100,
    backgroundColor: tesselPalette.color_secondary_500,
  },
  text: { color: tesselPalette.white },
});
