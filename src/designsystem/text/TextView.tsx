import type { PropsWithChildren } from 'react';
import {
  StyleSheet,
  Text,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import type { ImageValue } from '@/network/wire/ImageValue';
import { ImageComponent, type ImageView } from '../image/ImageComponent';
import { registerStyle } from '../styles/registerStyle';
import { useTheme } from '../theme/useTheme';
import type { FontWeight } from '../tokens/FontWeight';
import type { TypographyVariant } from '../tokens/TypographyVariant';
import { CopyButton } from './CopyButton';
import { typographyStyle } from './typographyStyle';

export interface TextProps extends PropsWithChildren {
  variant?: TypographyVariant;
  weight?: FontWeight;
  style?: StyleProp<TextStyle>;
  numberOfLines?: number;
  showClipboard?: boolean;
  clipboardText?: string;
  /** Of the row that holds the text and what follows it. */
  containerStyle?: StyleProp<ViewStyle>;
  /** Stands after the text. */
  icon?: ImageValue | null;
  CustomImageComponent?: ImageView;
}

/** Draws a plain text in a style of the design system. */
export function TextView({
  variant,
  weight,
  style,
  numberOfLines,
  showClipboard,
  clipboardText,
  containerStyle,
  icon,
  CustomImageComponent = ImageComponent,
  children,
}: TextProps) {
  const { theme } = useTheme();
  const copied = showClipboard ? clipboardText : undefined;
  const text = (
    <Text
      allowFontScaling={false}
      numberOfLines={numberOfLines}
      style={[
        registerStyle({
          color: theme.colors.gray[800],
          ...typographyStyle(theme, variant, weight),
        }),
        style,
      ]}
    >
      {children}
    </Text>
  );
  if (!icon && !copied && !containerStyle) {
    return text;
  }
  return (
    <View style={[styles.row, containerStyle]}>
      {text}
      {icon ? (
        <View style={styles.icon}>
          <CustomImageComponent value={icon} />
        </View>
      ) : null}
      {copied ? <CopyButton text={copied} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  icon: { marginLeft: 8 },
});
