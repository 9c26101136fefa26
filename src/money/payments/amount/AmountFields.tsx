/*
 * Draws the amount and the note of a payment as controlled inputs. AmountEntry holds the values
 * and errors, which flow down into the fields, and typed text goes back up through typeAmount and
 * typeNote. AmountRow knows nothing of the entry and shows no error text, so it also works with an
 * amount from elsewhere. The server's field description decides whether the user can edit an
 * input.
 */
import type { Ref } from 'react';
import {
  Platform,
  StyleSheet,
  Text,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { PlusInCircleIcon } from '@/designsystem/icons/Icon';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import type { TextBoxFieldValue } from '@/network/wire/form';
import { CURRENCY } from '@/platform/text/amounts';
import { useTypedAmount } from '@/platform/ui/useTypedAmount';
import { WithErrorText } from '@/serverPages/forms/ErrorText';
import { BareInput, type Input } from '@/serverPages/forms/texts/BareInput';
import { InputTextField } from '@/serverPages/forms/texts/InputTextField';
import { amountSizes } from './amountSizes';
import type { AmountEntry } from './useAmountEntry';

interface FieldProps {
  field: TextBoxFieldValue;
  entry: AmountEntry;
}

export function AmountField({ ref, field, entry }: FieldProps & { ref: Ref<Input | null> }) {
  // Empty if no broken rule has a message. The amount then looks normal, although its rules may
  // still be broken.
  const errors = shownErrors(entry.amountErrors);
  return (
    <View style={styles.field}>
      <WithErrorText text={errors}>
        <AmountRow
          ref={ref}
          field={field}
          amount={entry.amount}
          onChangeText={entry.typeAmount}
          isErrored={errors !== ''}
          style={errors ? styles.erroredRow : undefined}
        />
      </WithErrorText>
    </View>
  );
}

interface AmountRowProps {
  ref: Ref<Input | null>;
  field: TextBoxFieldValue;
  /** The amount as it is shown, such as "1,500.5". */
  amount: string;
  /**
   * Gets its text through the handler from useTypedAmount and not straight from the input.
   */
  onChangeText: (text: string) => void;
  isErrored: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Applied after the computed sizes, so it can override them.
   */
  symbolStyle?: StyleProp<TextStyle>;
}

/** The currency symbol and the digits, which get smaller as the amount gets longer. */
export function AmountRow({
  ref,
  field,
  amount,
  onChangeText,
  isErrored,
  style,
  symbolStyle,
}: AmountRowProps) {
  // The length counts separators as well as digits: "1,500.5" has 7 characters. The symbol, its
  // margin and the digits take their sizes from the same result, so they change together.
  const sizes = amountSizes(amount.length);
  const type = useTypedAmount(amount, onChangeText);
  return (
    <View style={[styles.amountRow, style]}>
      <Text
        aria-hidden
        allowFontScaling={false}
        style={[
          styles.symbol,
          { fontSize: sizes.symbol, lineHeight: sizes.symbol, marginBottom: sizes.symbolMargin },
          symbolStyle,
        ]}
      >
        {CURRENCY}
      </Text>
      <BareInput
        ref={ref}
        aria-label="Amount in rupees"
        isErrored={isErrored}
        style={[styles.amount, { fontSize: sizes.amount }]}
        value={amount}
        onChangeText={type}
        editable={!field.disabled}
        placeholder={field.placeholder || '0'}
        placeholderTextColor={tesselPalette.color_gray_300}
        cursorColor={tesselPalette.color_secondary_500}
        keyboardType="numeric"
        autoComplete="off"
        autoCorrect={false}
        spellCheck={false}
        importantForAutofill="no"
      />
    </View>
  );
}

/**
 * Reports a focus only if the user can edit the note, but reports every blur. The plus icon is
 * shown only while an editable note is empty.
 */
export function NoteField({
  field,
  entry: { note, noteErrors, typeNote },
  onFocusChange,
}: FieldProps & { onFocusChange: (isFocused: boolean) => void }) {
  // Holds just the rules that have a message. The input itself is marked as errored for any broken
  // rule, so with the errors [''] it is marked but no text appears below it.
  const errors = shownErrors(noteErrors);
  return (
    <View style={styles.field}>
      <WithErrorText text={errors}>
        <View>
          <InputTextField
            commonProps={{
              name: 'NOTE',
              label: '',
              placeholder: 'Add a note',
              value: note,
              multiline: true,
              readOnly: field.disabled,
              maxLength: field.maxCharacters,
              inputType: field.inputType,
              validationRegex: field.validationRegex,
            }}
            viewType="OUTLINED"
            hideFocusedBorder
            componentStyles={noteStyles}
            isErrored={noteErrors.length > 0}
            onChange={typeNote}
            // In browsers even a read-only field can have the focus.
            onFocus={() => onFocusChange(!field.disabled)}
            onBlur={() => onFocusChange(false)}
          />
          {note === '' && !field.disabled ? (
            <View style={styles.plus}>
              <PlusInCircleIcon />
            </View>
          ) : null}
        </View>
      </WithErrorText>
    </View>
  );
}

/** Rules without a message disable "Pay" but show no error. */
export const shownErrors = (errors: readonly string[]) => errors.filter(Boolean).join('\n');

/** Lets the field grow with its text in browsers. On phones it does so by itself. */
const noteStyles = {
  inputStyle: Platform.OS === 'web' ? ({ fieldSizing: 'content' } as TextStyle) : undefined,
};

const { normalizeHorizontal } = tesselDimension;
const { fontFamily, fontWeight } = tesselTypoGraphy.heading2.semibold;
/**
 * Shared by the symbol and the digits so that both have the same font and colour. Their sizes are
 * set in AmountRow, because they depend on the amount.
 */
const amountText = { fontFamily, fontWeight, color: tesselPalette.color_gray_800 };

/**
 * The row's minimum height comes from the size for an empty amount, which keeps the row from
 * shrinking along with longer amounts. A minWidth of 0 lets the input get narrower than its
 * content in browsers, so it stays within the row. The plus icon lies over the note and ignores
 * touches, so a tap on it reaches the input underneath.
 */
const styles = StyleSheet.create({
  field: { gap: 4 },
  // As high as a short amount, so that nothing below moves while the user types.
  amountRow: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    minHeight: amountSizes(0).amount * 1.2,
  },
  erroredRow: { borderBottomWidth: 2, borderBottomColor: tesselPalette.color_error_300 },
  symbol: amountText,
  amount: { ...amountText, flex: 1, minWidth: 0, padding: 0 },
  plus: {
    position: 'absolute',
    right: normalizeHorizontal(14),
    top: 0,
    bottom: 0,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
