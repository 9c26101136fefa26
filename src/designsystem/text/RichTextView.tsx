import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type TextStyle } from 'react-native';
import type { Action } from '@/network/wire/Action';
import type { ImageValue } from '@/network/wire/ImageValue';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import { ImageComponent, type ImageView } from '../image/ImageComponent';
import { registerStyle } from '../styles/registerStyle';
import { useStyles } from '../styles/useStyles';
import { useTheme } from '../theme/useTheme';
import type { FontWeight } from '../tokens/FontWeight';
import type { TypographyVariant } from '../tokens/TypographyVariant';
import { CopyButton } from './CopyButton';
import { InlineButtons } from './InlineButtons';
import { richTextStyle } from './richTextStyle';
import { textStretches, type TextStretch } from './textStretches';
import { typographyStyle } from './typographyStyle';

export interface RichTextProps {
  richTextValue?: RichTextValue | null;
  variant?: TypographyVariant;
  weight?: FontWeight;
  numberOfLines?: number;
  /** Stands after the text. */
  icon?: ImageValue | null;
  style?: StyleProp<TextStyle>;
  /** Drawn when the value has no text. */
  children?: ReactNode;
  onAction?: (action: Action) => void;
  /** false: the server's sizes are taken as they are. */
  normalize?: boolean;
  /** Like `clipboardText`, goes before the value's own. */
  showClipboard?: boolean;
  clipboardText?: string;
  CustomImageComponent?: ImageView;
}

/** Draws a text of the server, then an icon, a copy button and further buttons. */
export function RichTextView({
  richTextValue: value,
  variant,
  weight,
  numberOfLines,
  icon,
  style,
  children,
  onAction,
  normalize,
  showClipboard,
  clipboardText,
  CustomImageComponent = ImageComponent,
}: RichTextProps) {
  const { theme } = useTheme();
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  // Records may bring numbers.
  const text = String(value?.text ?? '');
  const hasText = Boolean(text || children);
  if (!value && !hasText) {
    return null;
  }

  const copied = (showClipboard ?? value?.showClipboard) && (clipboardText ?? value?.clipboardText);
  const drawStretch = ({ stretch, range }: TextStretch, index: number) =>
    range ? (
      <Text key={index} style={registerStyle(formatTextStylesForUI(range, normalize))}>
        {stretch}
      </Text>
    ) : (
      stretch
    );
  const iconGap = normalize ? theme.dimension.normalizeHorizontal(8) : 8;
  return (
    <View style={[styles.row, registerStyle(formatViewStylesForUI(value?.containerStyle))]}>
      {hasText && (
        <Text
          allowFontScaling={false}
          numberOfLines={(numberOfLines ?? value?.noOfLines) || undefined}
          style={registerStyle(
            richTextStyle(
              value,
              style,
              typographyStyle(theme, variant, weight),
              formatTextStylesForUI(value?.style, normalize),
            ),
          )}
        >
          {text && value?.styles?.length
            ? textStretches(text, value.styles).map(drawStretch)
            : text || children}
        </Text>
      )}
      {icon ? (
        <View style={{ marginLeft: hasText ? iconGap : 0 }}>
          <CustomImageComponent value={icon} />
        </View>
      ) : null}
      {copied ? <CopyButton text={copied} /> : null}
      {value?.actionButtons?.length ? (
        <InlineButtons
          buttons={value.actionButtons}
          onAction={onAction}
          CustomImageComponent={CustomImageComponent}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
});
