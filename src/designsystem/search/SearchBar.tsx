/*
 * Draws a bordered row with an optional icon, a text input, a spinner while something loads and a
 * cross while there is text. The text belongs to the caller and comes in through `value`. The
 * bar's own state is whether the field has the focus, which picks the border colour. Remaining
 * input props go straight to the `TextInput`, and the cross hands its press and the input back to
 * the caller.
 */
import { useRef, useState, type ComponentRef, type RefObject } from 'react';
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  TextInput,
  View,
  type GestureResponderEvent,
  type StyleProp,
  type TextInputProps,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import type { ImageValue } from '@/network/wire/value';
import { Icon } from '../icons/Icon';
import { TesselImageComponent } from '../image/ImageComponent';
import { keepFocus } from '../layout/keepFocus';
import { tesselPalette } from '../tokens/colors';
import { tesselDimension } from '../tokens/sizes';
import { tesselTypoGraphy } from '../tokens/typography';

type Field = ComponentRef<typeof TextInput>;

/**
 * `style` is left out because there are two targets: `containerStyle` is for the row and
 * `inputStyle` is for the input inside it.
 */
export interface SearchBarProps extends Omit<TextInputProps, 'style'> {
  /**
   * Lets the caller reach the input, for example to focus it. Without it, the bar uses a ref of
   * its own.
   */
  inputRef?: RefObject<Field | null>;
  searchIcon?: ImageValue;
  containerStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  /** The border colour while the field doesn't have the focus. */
  inputBorderColor?: string;
  /**
   * Adds the spinner. The input and the cross keep working meanwhile.
   */
  isLoading?: boolean;
  /** Called when the user taps the cross. The caller has to clear the text and the results. */
  handleInputCancel: (event: GestureResponderEvent, input: Field | null) => void;
}

/** The field that users type a search into. The caller keeps its text. */
export function SearchBar({
  inputRef,
  searchIcon,
  containerStyle,
  inputStyle,
  inputBorderColor,
  isLoading,
  handleInputCancel,
  autoFocus = true,
  ...inputProps
}: SearchBarProps) {
  // Created even if the caller passes `inputRef`, since hooks must run in the same order on each
  // render.
  const ownRef = useRef<Field>(null);
  const input = inputRef ?? ownRef;
  // Starts with the value of `autoFocus`, so a field that takes the focus on mounting has the
  // right border from the first frame.
  const [isFocused, setFocused] = useState(autoFocus);

  // Pressing the icon acts like pressing the input. The border changes at once, without waiting
  // for the focus event.
  function focus() {
    input.current?.focus();
    setFocused(true);
  }

  // Order matters here. The border colour follows `containerStyle`, so a `borderColor` in that
  // style has no effect. `inputProps` follows the defaults and can replace them, but `ref`,
  // `autoFocus` and `style` come after it and can't be replaced that way. The cross depends on
  // `value`, so it is absent for an empty text and for a field that gets only a `defaultValue`.
  return (
    <View
      style={[
        styles.bar,
        containerStyle,
        {
          borderColor: isFocused
            ? tesselPalette.color_secondary_500
            : inputBorderColor || tesselPalette.color_gray_300,
        },
      ]}
    >
      {searchIcon ? (
        // Screen readers and keyboards skip the icon, since they reach the input next to it.
        <Pressable aria-hidden tabIndex={-1} hitSlop={12} onPress={focus}>
          <TesselImageComponent value={searchIcon} />
        </Pressable>
      ) : null}
      <TextInput
        inputMode="search"
        aria-label={inputProps.placeholder}
        placeholderTextColor={tesselPalette.color_gray_400}
        cursorColor={tesselPalette.color_secondary_500}
        selectionColor={tesselPalette.color_secondary_500}
        allowFontScaling={false}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        {...inputProps}
        ref={input}
        autoFocus={autoFocus}
        style={[styles.input, inputStyle]}
      />
      {isLoading ? (
        <ActivityIndicator size="small" color={tesselPalette.color_secondary_500} />
      ) : null}
      {inputProps.value ? (
        <Pressable
          {...keepFocus}
          role="button"
          aria-label="Clear"
          hitSlop={12}
          onPress={(event) => handleInputCancel(event, input.current)}
        >
          <Icon
            name="CancelBlackImage"
            width={crossSize}
            height={crossSize}
            fill={tesselPalette.color_gray_800}
          />
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * The component above reads this while rendering, when the module has already finished loading.
 * One number serves for both sides, which keeps the cross square.
 */
const crossSize = tesselDimension.normalizeHorizontal(20);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: tesselDimension.normalizeHorizontal(12),
    borderWidth: 1,
  },
  // In browsers, `outlineWidth` has no effect without `outlineStyle`, and an input doesn't shrink
  // without `minWidth`.
  input: {
    ...tesselTypoGraphy.body1.regular,
    color: tesselPalette.color_gray_800,
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
