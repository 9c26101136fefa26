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

/** What every kind of `TesselButton` takes. */
export interface ButtonProps {
  value: ButtonValue;
  /** Names it where the title alone doesn't say enough to people who can't see what it belongs to. */
  label?: string;
  isDisabled?: boolean;
  /** Shows a spinner in the button's own size; it takes no presses meanwhile. */
  isLoading?: boolean;
  onClick?: (event?: GestureResponderEvent) => void;
}

interface ButtonViewProps extends Omit<ButtonProps, 'value'> {
  value: DrawnButtonValue;
  CustomImageComponent?: ImageView;
}

/** Draws a button's record. `TesselButton` adds what its kinds do. */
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

  // Elsewhere `visible` shows the value; for a button it shows the placeholder.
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
  // Callers often disable what is loading; it would flash grey if it showed that.
  const looksOff = isOff && !isLoading;
  const { box, pressed, label, hitSlop } = buttonStyles(value, looksOff, theme);
  // Some records bring only one of the two.
  const { title: usual, disabledTitle } = value;
  const title = (looksOff ? [disabledTitle, usual] : [usual, disabledTitle])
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
      // Also while a spinner hides the title.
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

/** Draws a record as the server sends it, with its style converted. */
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

/** Stands over the content, which keeps its place unseen. */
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
  // Browsers would let a long word stick out.
  label: { flexShrink: 1, minWidth: 0 },
  unseen: { flexShrink: 1, opacity: 0 },
  over: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
