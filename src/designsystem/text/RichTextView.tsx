/*
 * Draws a rich text from the server, with or without a loading placeholder. `RichTextView` merges
 * the caller's props with the server's value, lets `splitAtRanges` cut the text into styled
 * segments and `richTextStyle` build the style of the whole, and then adds the icon, copy button
 * and inline buttons in one row. `TesselRichTextView` passes its text props on to it and wraps the
 * result in a `Shimmer`, unless that is disabled.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type TextStyle } from 'react-native';
import type { Action } from '@/network/wire/action';
import type {
  ButtonValue,
  ImageValue,
  RenderableComponent,
  RichTextValue,
} from '@/network/wire/value';
import { listOf } from '@/platform/json';
import { actuatedNormalize } from '@/platform/system/windowSize';
import { ButtonView } from '../button/ButtonView';
import { ImageComponent, TesselImageComponent, type ImageView } from '../image/ImageComponent';
import { Shimmer, type ShimmerOptions } from '../loader/Shimmer';
import { registerStyle } from '../styles/registerStyle';
import { useStyles } from '../styles/useStyles';
import { useTheme } from '../tokens/theme';
import type { FontWeight, TypographyVariant } from '../tokens/typography';
import { richTextStyle, splitAtRanges, type TextSegment } from './richText';
import { CopyButton, typographyStyle } from './TextView';

/**
 * Where a prop and the server's value overlap, `??` decides: a prop counts even if it is false, 0
 * or empty, and only null or undefined lets the value through.
 */
export interface RichTextProps {
  richTextValue?: RichTextValue | null;
  variant?: TypographyVariant;
  weight?: FontWeight;
  numberOfLines?: number;
  /** Drawn after the text. */
  icon?: ImageValue | null;
  style?: StyleProp<TextStyle>;
  /** Drawn if the value has no text. */
  children?: ReactNode;
  onAction?: (action: Action) => void;
  /** If false, the sizes from the server are not scaled to the window. */
  normalize?: boolean;
  /** This and `clipboardText` replace those of the value. */
  showClipboard?: boolean;
  clipboardText?: string;
  CustomImageComponent?: ImageView;
}

/** Draws a text from the server, followed by an icon, a copy button and further buttons. */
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
  // Both hooks must stay above the early return, since React needs the same hooks in the same
  // order on each render.
  const { theme } = useTheme();
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  // The server may send a number in place of a text.
  const text = String(value?.text ?? '');
  // A text of 0 has become "0" by now, so it counts as text and is drawn.
  const hasText = Boolean(text || children);
  // An icon alone is not enough to draw the row. A value without text is: its buttons may still be
  // shown.
  if (!value && !hasText) {
    return null;
  }

  // This holds the text to copy, or something falsy for no button. With `showClipboard` false, the
  // button is left out even if the value asks for one. An empty `clipboardText` also removes it,
  // and doesn't fall back to the value's.
  const copied = (showClipboard ?? value?.showClipboard) && (clipboardText ?? value?.clipboardText);
  // A styled segment becomes a nested `Text`, which inherits what its range doesn't set from the
  // outer one. A plain segment stays a bare string and needs no key.
  const drawSegment = ({ segment, range }: TextSegment, index: number) =>
    range ? (
      <Text key={index} style={registerStyle(formatTextStylesForUI(range, normalize))}>
        {segment}
      </Text>
    ) : (
      segment
    );
  const iconGap = normalize ? theme.dimension.normalizeHorizontal(8) : 8;
  // A line count of 0 becomes undefined, which means no limit. `children` are drawn only if the
  // text is empty, so they never stand beside it.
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
            ? splitAtRanges(text, value.styles).map(drawSegment)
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

interface InlineButtonsProps extends Pick<RichTextProps, 'onAction' | 'CustomImageComponent'> {
  buttons: readonly RenderableComponent<ButtonValue>[];
}

/**
 * The index can serve as the key because the records are drawn in the order of the list and
 * `ButtonView` gets all its content from them. A press without an action or without `onAction` is
 * ignored.
 */
function InlineButtons({ buttons, onAction, CustomImageComponent }: InlineButtonsProps) {
  return (
    <View style={styles.buttons}>
      {listOf(buttons).map(({ value, action }, index) =>
        value ? (
          <ButtonView
            key={index}
            value={value}
            isLoading={false}
            CustomImageComponent={CustomImageComponent}
            onClick={() => action && onAction?.(action)}
          />
        ) : null,
      )}
    </View>
  );
}

interface TesselRichTextProps extends RichTextProps, ShimmerOptions {
  shimmerDisabled?: boolean;
}

/**
 * Worked out once when the module loads, not on each render.
 */
const defaultWidth = actuatedNormalize(400);

/** A text from the server that shows a placeholder while its page loads. */
export function TesselRichTextView({
  shimmerDisabled,
  shimmerWidth,
  shimmerHeight,
  shimmerStyle,
  visible,
  ...textProps
}: TesselRichTextProps) {
  // `CustomImageComponent` comes after the spread, so it replaces one that the caller passes.
  const text = <RichTextView {...textProps} CustomImageComponent={TesselImageComponent} />;
  if (shimmerDisabled) {
    return text;
  }
  // The `Shimmer` stands between the caller's layout and the text. A `flexShrink` in the text's
  // style would not make this outer box shrink, so it is passed on. `flatten` returns undefined if
  // there is no style, hence the `?.`.
  return (
    <Shimmer
      width={shimmerWidth ?? defaultWidth}
      height={shimmerHeight}
      shimmerStyle={shimmerStyle}
      visible={visible}
      style={StyleSheet.flatten(textProps.style)?.flexShrink ? styles.shrinking : undefined}
    >
      {text}
    </Shimmer>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  shrinking: { flexShrink: 1 },
});
