import type { PropsWithChildren } from 'react';
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  Text,
  View,
  type GestureResponderEvent,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import type { ButtonValue } from '@/network/wire/value';
import { textOf } from '@/platform/json';
import { ImageComponent, TesselImageComponent, type ImageView } from '../image/ImageComponent';
import { Shimmer } from '../loader/Shimmer';
import { useStyles } from '../styles/useStyles';
import { useTheme } from '../tokens/theme';
import { buttonStyles, type DrawnButtonValue } from './buttonStyles';

/** The props that every kind of `TesselButton` takes. */
export interface ButtonProps {
  value: ButtonValue;
  /** Read by screen readers in place of the title, for titles that are unclear on their own. */
  label?: string;
  isDisabled?: boolean;
  /** Shows a spinner in place of the content. The button keeps its size and ignores presses. */
  isLoading?: boolean;
  onClick?: (event?: GestureResponderEvent) => void;
}

interface ButtonViewProps extends Omit<ButtonProps, 'value'> {
  value: DrawnButtonValue;
  CustomImageComponent?: ImageView;
}

/** Draws a button from its record. `TesselButton` adds the behaviour of the different kinds. */
export function ButtonView({
  value,
  label: name,
  isDisabled = false,
  isLoading = false,
  onClick,
  CustomImageComponent = ImageComponent,
}: ButtonViewProps) {
  const { theme } = useTheme();
  const { image, shimmerProps } = value;

  // In all other records, `visible` means that the content is shown. In a button's record it means
  // that the placeholder is shown.
  if (shimmerProps?.visible) {
    return (
      <Shimmer
        visible={false}
        width={shimmerProps.shimmerWidth}
        height={shimmerProps.shimmerHeight}
        shimmerStyle={shimmerProps.shimmerStyle}
      />
    );
  }

  const isOff = isDisabled || value.disabled === true;
  // Callers often disable a button while it is loading. It would flash grey if it looked disabled.
  const looksDisabled = isOff && !isLoading;
  const { box, pressed, label, hitSlop } = buttonStyles(value, looksDisabled, theme);
  // Some records have only one of the two titles.
  const { title: usual, disabledTitle } = value;
  const title = (looksDisabled ? [disabledTitle, usual] : [usual, disabledTitle])
    .map(textOf)
    .find(Boolean);
  const content = (
    <>
      {image ? <CustomImageComponent value={image} /> : null}
      {title ? (
        <Text allowFontScaling={false} style={[styles.label, label]}>
          {title}
        </Text>
      ) : null}
    </>
  );

  return (
    <Pressable
      role="button"
      // Needed even if there is a title, because a spinner may hide it.
      aria-label={name || title || image?.alternateText}
      aria-busy={isLoading || undefined}
      disabled={isOff || isLoading}
      hitSlop={hitSlop}
      onPress={onClick}
      style={(state) => (state.pressed ? [box, pressed] : box)}
    >
      {isLoading ? (
        <Spinner label={label} box={box}>
          {content}
        </Spinner>
      ) : (
        content
      )}
    </Pressable>
  );
}

/** Draws a button from a record as the server sends it, whose style has to be converted first. */
export function DefaultButton({ value, ...state }: ButtonProps) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <ButtonView
      {...state}
      value={value.style ? { ...value, style: formatViewStylesForUI(value.style) } : value}
      CustomImageComponent={TesselImageComponent}
    />
  );
}

interface SpinnerProps extends PropsWithChildren {
  label: StyleProp<TextStyle>;
  box: StyleProp<ViewStyle>;
}

/** Covers the content, which is invisible but still gives the button its size. */
function Spinner({ label, box, children }: SpinnerProps) {
  const { flexDirection, alignItems, gap } = StyleSheet.flatten(box) ?? {};
  return (
    <>
      <View style={[styles.unseen, { flexDirection, alignItems, gap }]}>{children}</View>
      <View style={styles.over}>
        <ActivityIndicator color={StyleSheet.flatten(label)?.color} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  // Without `minWidth`, a long word would stick out of the button in browsers.
  label: { flexShrink: 1, minWidth: 0 },
  unseen: { flexShrink: 1, opacity: 0 },
  over: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
