/*
 * Draws the amount field with its error or hint, and filters the typed text before the parent gets
 * it. The parent owns both the amount and the errors: accepted text goes up through `setAmount`
 * and comes back as `amount` in the next render. The component itself keeps only a reference to
 * the field, which it needs for the automatic focus.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, tesselTypoGraphy, TypographyVariant } from '@/designsystem/tokens/typography';
import { AmountRow, shownErrors } from '@/money/payments/amount/AmountFields';
import type { AmountInputValue } from '@/network/wire/upiLite';
import { windowHeight } from '@/platform/system/windowSize';
import { validateAmountInput } from '@/platform/text/amounts';
import { WithErrorText } from '@/serverPages/forms/ErrorText';
import type { Input } from '@/serverPages/forms/texts/BareInput';

interface Props {
  amountInputValue: AmountInputValue;
  /** The text in the field. The parent component keeps it in its state. */
  amount: string;
  setAmount: (amount: string) => void;
  amountError: readonly string[];
}

/** The field for the amount. The line below it turns red if the amount has an error. */
export function AmountInputComponent({ amountInputValue, amount, setAmount, amountError }: Props) {
  const { autoFocus, subText } = amountInputValue;
  const field = useRef<Input>(null);
  // The focus waits 100 ms. The cleanup cancels it if the field goes away or `autoFocus` changes
  // before that, and clearing an undefined timer does nothing.
  useEffect(() => {
    const timer = autoFocus ? setTimeout(() => field.current?.focus(), 100) : undefined;
    return () => clearTimeout(timer);
  }, [autoFocus]);

  function type(text: string) {
    // Without a result, the parent isn't told and the field keeps its old text. The check is for
    // undefined and not for a falsy value, so an empty text that passes validation still clears
    // the field.
    const typed = validateAmountInput(text, 2)?.amount;
    if (typed !== undefined) {
      setAmount(typed);
    }
  }

  // The red line follows this text, but the hint below follows the list. An entry for which no
  // text is shown therefore still hides the hint.
  const errors = shownErrors(amountError);
  return (
    <View style={styles.field}>
      <WithErrorText
        text={errors}
        variant={TypographyVariant.Body1}
        weight={FontWeight.Medium}
        style={styles.error}
      >
        <AmountRow
          ref={field}
          field={amountInputValue}
          amount={amount}
          onChangeText={type}
          isErrored={errors !== ''}
          style={[styles.row, errors ? styles.erroredRow : undefined]}
          symbolStyle={styles.symbol}
        />
      </WithErrorText>
      {subText && amountError.length === 0 ? (
        <TextView style={styles.subText}>{subText}</TextView>
      ) : null}
    </View>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;
/**
 * Computed once, when the module loads. A window of exactly 750 still counts as low and gets the
 * smaller paddings and error text.
 */
const isHighWindow = windowHeight > 750;
const { fontFamily, fontWeight } = tesselTypoGraphy.heading2.regular;

/**
 * `erroredRow` changes only the colour of the line, so the layout doesn't move when an error
 * appears. It must come after `row` in the style list to win.
 */
const styles = StyleSheet.create({
  field: { gap: 8 },
  row: {
    // The minimum height excludes the padding. The line therefore stays in place when the digits
    // get smaller.
    boxSizing: 'content-box',
    alignItems: 'flex-start',
    paddingTop: normalizeVertical(isHighWindow ? 20 : 8),
    paddingBottom: normalizeVertical(isHighWindow ? 10 : 4),
    borderBottomWidth: 2,
    borderBottomColor: tesselPalette.color_gray_200,
  },
  erroredRow: { borderBottomColor: tesselPalette.color_error_300 },
  symbol: { fontFamily, fontWeight, paddingTop: 10, paddingRight: 4 },
  error: {
    color: tesselPalette.color_red_500,
    fontSize: normalizeHorizontal(isHighWindow ? 14 : 10),
    marginBottom: normalizeVertical(isHighWindow ? 12 : 8),
  },
  subText: { fontSize: 14, lineHeight: 18 },
});
