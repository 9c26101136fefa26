import { isValidElement, type PropsWithChildren } from 'react';
import {
  Pressable,
  StyleSheet,
  Text,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import type { ImageValue } from '@/network/wire/value';
import { isRecord, ownEntry } from '@/platform/json';
import { copyToClipboard } from '@/platform/system/copyToClipboard';
import { CopyIcon } from '../icons/Icon';
import { ImageComponent, TesselImageComponent, type ImageView } from '../image/ImageComponent';
import { Shimmer, type ShimmerOptions } from '../loader/Shimmer';
import { registerStyle } from '../styles/registerStyle';
import { useTheme, type TesselTheme } from '../tokens/theme';
import { FontWeight, TypographyVariant } from '../tokens/typography';

interface TextProps extends PropsWithChildren {
  variant?: TypographyVariant;
  weight?: FontWeight;
  style?: StyleProp<TextStyle>;
  numberOfLines?: number;
  showClipboard?: boolean;
  clipboardText?: string;
  /** The style of the row with the text, the icon and the copy button. */
  containerStyle?: StyleProp<ViewStyle>;
  /** Drawn after the text. */
  icon?: ImageValue | null;
  CustomImageComponent?: ImageView;
}

/** Draws plain text in a style of the design system. */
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
      {/* If the server sends a record in place of a text, drawing it would make the page fail. */}
      {isRecord(children) && !isValidElement(children) ? null : children}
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

interface TesselTextProps extends Omit<TextProps, 'CustomImageComponent'> {
  shimmerDisabled?: boolean;
  shimmerProps?: Omit<ShimmerOptions, 'visible'>;
}

/** Plain text that shows a placeholder while its page loads. */
export function TesselTextView({ shimmerDisabled, shimmerProps, ...textProps }: TesselTextProps) {
  if (shimmerDisabled) {
    return <TextView {...textProps} CustomImageComponent={TesselImageComponent} />;
  }
  return (
    <Shimmer
      width={shimmerProps?.shimmerWidth}
      height={shimmerProps?.shimmerHeight}
      shimmerStyle={shimmerProps?.shimmerStyle}
    >
      <TextView {...textProps} />
    </Shimmer>
  );
}

/** A button after a text. It copies `text`, which may differ from what the user reads. */
export function CopyButton({ text }: { text: string }) {
  return (
    <Pressable
      role="button"
      aria-label={`Copy ${text}`}
      hitSlop={12}
      style={({ pressed }) => [styles.copy, pressed && styles.pressed]}
      onPress={() => copyToClipboard(text, true)}
    >
      <CopyIcon width={20} height={20} />
    </Pressable>
  );
}

/** The server may name an unknown variant or weight, which is replaced by regular body text. */
export function typographyStyle(
  { typography }: TesselTheme,
  variant: string = TypographyVariant.Body1,
  weight: string = FontWeight.Regular,
) {
  const weights = ownEntry(typography, variant) ?? typography[TypographyVariant.Body1];
  return ownEntry(weights, weight) ?? weights[FontWeight.Regular];
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  icon: { marginLeft: 8 },
  copy: { marginLeft: 12 },
  pressed: { opacity: 0.5 },
});
