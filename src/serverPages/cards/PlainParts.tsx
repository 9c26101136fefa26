import { StyleSheet } from 'react-native';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { RichTextValue, TagValue } from '@/network/wire/value';
import { CardTag } from './CardTag';
import { useRichText, type CardTextProps } from './CardText';
import { titlePlaceholder } from './PrimitiveCardView';

/** A text of a card that ignores taps on the buttons inside its texts. */
export function PassiveText(props: CardTextProps) {
  return <TesselRichTextView {...useRichText(props)} />;
}

interface PassiveLineProps {
  value?: RichTextValue;
  weight?: FontWeight;
}

/** The title of such a card, or another line in the same look. */
export function PassiveLine({ value, weight = FontWeight.Medium }: PassiveLineProps) {
  return value ? (
    <PassiveText
      value={value}
      variant={TypographyVariant.Body1}
      weight={weight}
      icon={value.icon}
      shimmerProps={titlePlaceholder}
      style={styles.shrinking}
    />
  ) : null;
}

interface PlainTagProps extends Omit<TagValue, 'type' | 'text' | 'image' | 'richText'> {
  value?: TagValue;
  numberOfLines?: number;
}

/** A tag whose card decides its look. The rich text and the styles in `value` are ignored. */
export function PlainTag({ value, numberOfLines, ...look }: PlainTagProps) {
  if (!value?.text && !value?.image) {
    return null;
  }
  const { text, image, textColor, backgroundColor, actionButton, tooltipText } = value;
  const own = { text, image, textColor, backgroundColor, actionButton, tooltipText };
  return (
    <CardTag value={{ ...own, ...look }} isRow alignItems="center" numberOfLines={numberOfLines} />
  );
}

const styles = StyleSheet.create({ shrinking: { flexShrink: 1 } });
