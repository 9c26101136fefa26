import type { StyleProp, TextStyle } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { RichTextProps } from '@/designsystem/text/RichTextView';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import type { ShimmerProps } from '@/network/wire/ShimmerProps';
import { ActiveText } from './ActiveText';

interface Props extends Pick<RichTextProps, 'variant' | 'weight' | 'icon'> {
  value: RichTextValue;
  /** Below the value's own style. */
  style?: StyleProp<TextStyle>;
  /** Of its placeholder, unless the value brings its own. */
  shimmerProps?: ShimmerProps;
}

/** A text of a card, with the placeholder that its value asks for. */
export function CardText({ value, style, shimmerProps, ...look }: Props) {
  const { formatTextStylesForUI } = useStyles();
  return (
    <ActiveText
      {...(value.shimmerProps ?? shimmerProps)}
      {...look}
      richTextValue={value}
      style={[style, formatTextStylesForUI(value.style)]}
      shimmerDisabled={value.shimmerDisabled}
    />
  );
}
