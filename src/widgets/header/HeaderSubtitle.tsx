import type { StyleProp, TextStyle } from 'react-native';
import { ActiveText } from '@/cards/parts/ActiveText';
import { useStyles } from '@/designsystem/styles/useStyles';
import { useTheme } from '@/designsystem/theme/useTheme';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { RichTextValue } from '@/network/wire/RichTextValue';

interface Props {
  value: RichTextValue;
  style?: StyleProp<TextStyle>;
}

export function HeaderSubtitle({ value, style }: Props) {
  const { theme } = useTheme();
  const { formatTextStylesForUI } = useStyles();
  return (
    <ActiveText
      {...value.shimmerProps}
      shimmerDisabled={value.shimmerDisabled}
      // The server's own style would otherwise lie over the caller's.
      richTextValue={{ ...value, style: value.style && { textAlign: value.style.textAlign } }}
      variant={TypographyVariant.Body1}
      weight={FontWeight.Regular}
      numberOfLines={value.numberOfLines}
      style={[{ color: theme.colors.gray[700] }, formatTextStylesForUI(value.style), style]}
    />
  );
}
