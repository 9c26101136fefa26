/*
 * Draws two pressable controls for a search: a square button with an icon, and a coloured pill
 * that names one applied filter. Neither keeps any state. They report a press through a callback,
 * so the caller has to update its own filters and render again. In both, the pressed style comes
 * last and overrides an opacity that the caller sets.
 */
import {
  Image,
  Pressable,
  StyleSheet,
  type ImageSourcePropType,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { TextView } from '../text/TextView';
import { tesselPalette } from '../tokens/colors';
import { FontWeight } from '../tokens/typography';

interface ButtonProps {
  /**
   * This changes just the label for screen readers. For a visible difference, the caller passes
   * another `icon` or `style`.
   */
  isInUse: boolean;
  isDisabled?: boolean;
  /**
   * Drawn at 24 by 24, whatever size the picture has.
   */
  icon: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  onPress: () => void;
}

/** The button next to a search bar that opens the filters. */
export const FilterButton = ({ isInUse, isDisabled, icon, style, onPress }: ButtonProps) => (
  <Pressable
    role="button"
    aria-label={isInUse ? 'Filter, in use' : 'Filter'}
    disabled={isDisabled}
    style={({ pressed }) => [styles.button, style, pressed && styles.pressed]}
    onPress={onPress}
  >
    <Image source={icon} style={styles.icon} />
  </Pressable>
);

interface PillProps {
  /** The title of a chosen option. */
  text: string;
  /**
   * Both the width and the height of the cross.
   */
  crossSize: number;
  style?: StyleProp<ViewStyle>;
  /**
   * Receives the text of the pill and no id, so the texts of pills that share a handler have to
   * differ.
   */
  onCancel: (text: string) => void;
}

/** A filter that is applied. Pressing it removes the filter. */
export const FilterPill = ({ text, crossSize, style, onCancel }: PillProps) => (
  <Pressable
    role="button"
    aria-label={`Remove the filter ${text}`}
    style={({ pressed }) => [styles.pill, style, pressed && styles.pressed]}
    onPress={() => onCancel(text)}
  >
    <TextView weight={FontWeight.Semi} style={styles.pillText}>
      {text}
    </TextView>
    <Image
      source={IMAGE_ASSETS.FILTER_REMOVE_ICON}
      style={{ width: crossSize, height: crossSize }}
    />
  </Pressable>
);

/**
 * `flexShrink` on the pill's text lets a long title wrap instead of pushing the cross out of the
 * pill.
 */
const styles = StyleSheet.create({
  button: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: tesselPalette.color_gray_300,
    backgroundColor: tesselPalette.white,
  },
  icon: { width: 24, height: 24 },
  pressed: { opacity: 0.7 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    padding: 8,
    borderRadius: 8,
    backgroundColor: tesselPalette.color_secondary_500,
  },
  pillText: { flexShrink: 1, fontSize: 14, lineHeight: 18, color: tesselPalette.white },
});
