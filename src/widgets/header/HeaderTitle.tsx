import { View, StyleSheet, type StyleProp, type TextStyle } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';
import { useTheme } from '@/designsystem/theme/useTheme';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { HeaderValue } from '@/network/wire/HeaderValue';

interface Props {
  value: NonNullable<HeaderValue['titleValue']>;
  style?: StyleProp<TextStyle>;
  /** Cuts the title to one line, which leaves the tag its room. */
  isBesideTag: boolean;
}

export function HeaderTitle({ value, style, isBesideTag }: Props) {
  const { theme } = useTheme();
  const { formatTextStylesForUI } = useStyles();
  return (
    <View style={isBesideTag && styles.shrinking}>
      <TesselRichTextView
        {...value.shimmerProps}
        shimmerDisabled={value.shimmerDisabled}
        richTextValue={{ text: value.text }}
        variant={TypographyVariant.Heading3}
        weight={FontWeight.Bold}
        numberOfLines={isBesideTag ? 1 : undefined}
        icon={value.image}
        style={[
          { color: theme.colors.secondary },
          formatTextStylesForUI(value.style),
          style,
          isBesideTag && styles.shrinking,
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({ shrinking: { flexShrink: 1 } });
