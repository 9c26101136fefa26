/*
 * Draws a text input for a date and keeps no text of its own: the owner passes the text in and
 * gets each accepted change back. A typed text first goes through handleDateChange, which sets the
 * separators or refuses the change, and is then validated and reported together with its error.
 * Dates from the form's host take a second way in, through an effect, but end in the same `change`
 * function. DateField connects the input to a single form field, while other owners can use the
 * input and its props hook directly.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { DateFieldValue } from '@/network/wire/form';
import type { ServerTextStyle } from '@/network/wire/style';
import type { FieldViewProps } from '../FieldMapper';
import { useFieldData, useFormInitData } from '../FormsContext';
import { BareInput } from '../texts/BareInput';
import {
  dateConverters,
  dateRules,
  handleDateChange,
  validateDate,
  type DateRules,
} from './typedDate';

/**
 * The text comes from the form's data, so a change shows only after the form has taken it. Data
 * that isn't a string, such as a missing entry, is drawn as an empty input.
 */
export function DateField({ field, onChange, onError, isErrored }: FieldViewProps<DateFieldValue>) {
  const held = useFieldData(field.name);
  return (
    <DateInput
      {...useDateInputProps(field, field.title?.style)}
      text={typeof held === 'string' ? held : ''}
      autoFocus={field.autoFocus}
      readOnly={field.disabled}
      isErrored={isErrored}
      onChange={onChange}
      onError={onError}
    />
  );
}

/**
 * The props that a date's record gives its input. `inputStyle` is separate, because each kind of
 * field keeps it in a different property.
 */
export function useDateInputProps(field: DateFieldValue, inputStyle?: ServerTextStyle) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  return {
    ...dateRules(field),
    name: field.name,
    subText: field.subText,
    viewType: field.viewType,
    componentStyles: {
      containerStyle: formatViewStylesForUI(field.containerStyle),
      outerContainerStyle: formatViewStylesForUI(field.outerContainerStyle),
      inputStyle: formatTextStylesForUI(inputStyle),
    },
  };
}

/**
 * Extends the rules of a date, so the props as a whole can be handed to validateDate.
 */
interface DateInputProps extends DateRules {
  name?: string;
  /** The text, which the owner of the input holds. */
  text: string;
  subText?: string;
  /** "RICH" draws a large, underlined text. */
  viewType?: string;
  autoFocus?: boolean;
  readOnly?: boolean;
  isErrored?: boolean;
  componentStyles?: {
    containerStyle?: StyleProp<ViewStyle>;
    outerContainerStyle?: StyleProp<ViewStyle>;
    inputStyle?: StyleProp<TextStyle>;
  };
  /**
   * `interacted` is false only for a host's date that is entered when the input first appears.
   * Typed texts and later host dates count as interaction.
   */
  onChange: (text: string, interacted: boolean) => void;
  onError?: FieldViewProps['onError'];
}

/** An input for a date. The user types only digits, and the input adds each "/". */
export function DateInput(props: DateInputProps) {
  const { text, label, subText, dateFormat, isErrored = false, componentStyles } = props;
  const isRich = props.viewType === 'RICH';
  // "DD_MM_YYYY" becomes "DD/MM/YYYY". This is also the accessible name of an input without a
  // label.
  const placeholder = dateFormat.replaceAll('_', '/');

  // Validates `next` and not the `text` prop, which still has the former text at this point. An
  // error is reported even when there is none, since `undefined` is what clears the previous one.
  // The check is against `undefined` because a rule's message may be an empty string, which still
  // counts as an error.
  function change(next: string, interacted = true) {
    const fault = validateDate(next, props);
    props.onChange(next, interacted);
    props.onError?.(fault === undefined ? undefined : [fault]);
  }
  useTextFromHost(props, change);

  return (
    <View style={[styles.field, componentStyles?.outerContainerStyle]}>
      {label ? <TextView variant={TypographyVariant.Body2}>{label}</TextView> : null}
      <View
        style={[
          isRich ? styles.underline : styles.box,
          isErrored && styles.errored,
          componentStyles?.containerStyle,
        ]}
      >
        <BareInput
          isErrored={isErrored}
          aria-label={label || placeholder}
          style={[styles.text, isRich && styles.richText, componentStyles?.inputStyle]}
          value={text}
          onChangeText={(typed, caret) => {
            const next = handleDateChange(text, typed, dateFormat, caret);
            // A refused change returns the former text, and then nothing is reported. With the
            // layout DD_MM and the text "12/05", one more digit gives "12/056", which is too long,
            // so "12/05" comes back and the owner hears nothing.
            if (next !== text) {
              change(next);
            }
          }}
          keyboardType="numeric"
          placeholder={placeholder}
          placeholderTextColor={tesselPalette.color_gray_300}
          cursorColor={tesselPalette.color_secondary_500}
          selectionColor="#DBE1FF"
          autoFocus={props.autoFocus}
          readOnly={props.readOnly}
        />
      </View>
      {subText && !isErrored ? (
        <TextView variant={TypographyVariant.Body2}>{subText}</TextView>
      ) : null}
    </View>
  );
}

/**
 * Enters the date that the form's host gives. When the input is first shown, it keeps the text that
 * it already has.
 */
function useTextFromHost(
  { name = '', text, dateFormat }: DateInputProps,
  change: (text: string, interacted: boolean) => void,
): void {
  const initFormData = useFormInitData();
  // False only during the first run of the effects. It is a ref because setting it needn't draw
  // the input again.
  const isShown = useRef(false);

  const takeInitData = useEffectEvent(() => {
    const given = initFormData[name];
    // At the start the host's date fills only an empty input, so a default value wins over it.
    // Later the host's date replaces whatever is there, including typed text. An empty or missing
    // date never clears the input.
    if (typeof given === 'string' && given !== '' && (isShown.current || text === '')) {
      // The host may leave out the separators: "31042020" becomes "31/04/2020". The date is
      // entered even if it doesn't exist, and `change` then reports "Invalid Date" for it.
      change(dateConverters[dateFormat](given), isShown.current);
    }
  });
  useEffect(() => takeInitData(), [initFormData]);

  // Has to stay below the effect above. Effects run in the order in which they are declared, so
  // the first host date is still handled with `isShown` false.
  useEffect(() => {
    isShown.current = true;
  }, []);
}

const { normalizeHorizontal } = tesselDimension;

const styles = StyleSheet.create({
  field: { gap: 8 },
  box: {
    justifyContent: 'center',
    minHeight: 50,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: tesselPalette.color_gray_300,
  },
  underline: { borderBottomWidth: 2, borderColor: tesselPalette.color_gray_300 },
  errored: { borderColor: tesselPalette.color_red_500 },
  text: {
    paddingHorizontal: 14,
    paddingVertical: 8,
    fontFamily: 'AnekLatin-Regular',
    fontSize: normalizeHorizontal(24),
    color: tesselPalette.color_gray_800,
  },
  richText: {
    paddingHorizontal: 0,
    fontFamily: 'AnekLatin-Bold',
    fontSize: 40,
    lineHeight: 48,
    color: '#344054',
  },
});
