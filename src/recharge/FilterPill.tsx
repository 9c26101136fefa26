import { Pressable, StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight } from '@/designsystem/tokens/typography';
import type { ImageValue } from '@/network/wire/value';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';

interface Props {
  /** The title of a chosen option. */
  text: string;
  onCancel: (text: string) => void;
}

/** A filter that is applied, and can be taken back. */
export const FilterPill = ({ text, onCancel }: Props) => (
  <View style={styles.pill}>
    {/* The button tells it too. */}
    <View aria-hidden>
      <TesselRichTextView
        richTextValue={{ text }}
        weight={FontWeight.Semi}
        numberOfLines={1}
        style={styles.title}
      />
    </View>
    <Pressable
      role="button"
      aria-label={`Remove the filter ${text}`}
      hitSlop={12}
      onPress={() => onCancel(text)}
    >
      <TesselImageComponent value={filterRemoveIcon} />
    </Pressable>
  </View>
);

const filterRemoveIcon: ImageValue = {
  type: 'ImageValue',
  requireSource: IMAGE_ASSETS.FILTER_REMOVE_ICON,
  alternateText: 'close icon',
  width: 20,
  height: 20,
};

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    padding: 8,
    borderRadius: 8,
    backgroundColor: tesselPalette.color_secondary_500,
  },
  title: { fontSize: 14, lineHeight: 18, color: tesselPalette.white },
});
