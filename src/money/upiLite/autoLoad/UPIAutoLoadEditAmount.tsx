/*
 * Shows the two auto-load amounts, the threshold and the amount to load, each with a row of
 * buttons that fill it. Both amounts and the user's last step live in one state, which is checked
 * against the record and the limits on each render. The amounts and the result of the check are
 * then reported to the surrounding form through onChange. Entering and leaving the second field
 * also scrolls the page.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DefaultButton } from '@/designsystem/button/ButtonView';
import { useStyles } from '@/designsystem/styles/useStyles';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { AutoLoadAmountField, AutoLoadFieldData } from '@/network/wire/form';
import { listOf } from '@/platform/json';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { dispatch } from '@/platform/storeRef';
import { offsetVirtualizedList } from '@/platform/ui/UiContextSlice';
import { WithErrorText } from '@/serverPages/forms/ErrorText';
import type { CustomFieldProps } from '@/serverPages/forms/FieldMapper';
import { getCommonProps } from '@/serverPages/forms/texts/commonProps';
import { InputTextField } from '@/serverPages/forms/texts/InputTextField';
import { useRecordState } from '@/serverPages/forms/useRecordState';
import {
  buttonAmounts,
  checkAmounts,
  plainAmount,
  reportAmountPress,
  initialAmounts,
  useAmountsReport,
  useMaxLoadAmount,
  withChoice,
  withRecord,
  type AmountName,
} from './autoLoad';

/**
 * Sets when UPI Lite loads money by itself, and how much. The user fills in each amount with the
 * buttons below it.
 */
export function UPIAutoLoadEditAmount({
  data,
  onChange,
  errors,
}: CustomFieldProps<AutoLoadFieldData>) {
  const { autoloadThresholdAmount, autoloadAmount } = data;
  // A new record is merged into the existing state instead of starting over, so withRecord gets
  // the old record, the new one and the current state.
  const [amounts, setAmounts] = useRecordState(
    data,
    (first) => initialAmounts(buttonAmounts, first),
    (old, next, state) => withRecord(buttonAmounts, old, next, state),
  );
  // The maximum from the hook comes last and overrides one in the remote config.
  const config = { ...fetchUPILiteConfig(), maxLoadAmount: useMaxLoadAmount() };
  // The check also gets the user's last step, such as having left the threshold field, and not
  // just the amounts.
  const { messages, isAccepted } = checkAmounts(amounts, data, config, amounts.lastStep);
  useAmountsReport(onChange, data, amounts, isAccepted);

  // Set when the second field loses focus and cleared when it gets focus. It exists to start and
  // stop the timer below.
  const [hasLeftLoad, setHasLeftLoad] = useState(false);
  useEffect(() => {
    if (!hasLeftLoad) {
      return undefined;
    }
    // In a browser, pressing a button down already takes the focus away. The page may only scroll
    // after the press, so that the button stays under the pointer.
    const timer = setTimeout(() => scrollPage(0), PRESS_TIME);
    // Returning to the field within 300 ms cancels the scroll back to the top, and so does
    // removing the component.
    return () => clearTimeout(timer);
  }, [hasLeftLoad]);

  // The state gets the cleaned amount, while the report gets the text as it was passed in. The
  // update works on the latest state, so a blur just before the press isn't lost.
  function choose(name: AmountName, text: string) {
    setAmounts((state) => withChoice(state, name, plainAmount(text)));
    reportAmountPress('lite_edit_auto_load', text);
  }

  return (
    <WithErrorText text={errors?.[0]}>
      <View style={styles.amounts}>
        <AmountInput
          field={autoloadThresholdAmount}
          amount={amounts.trigger}
          message={messages.trigger}
          autoFocus
          onBlur={() =>
            setAmounts((state) => ({
              ...state,
              lastStep: { ...state.lastStep, hasLeftTrigger: true },
            }))
          }
          onChoose={(text) => choose('trigger', text)}
        />
        <AmountInput
          field={autoloadAmount}
          amount={amounts.load}
          message={messages.load}
          onFocus={() => {
            // Cancels a pending scroll to the top, which would otherwise undo the scroll to 140
            // that follows.
            setHasLeftLoad(false);
            scrollPage(140);
          }}
          onBlur={() => setHasLeftLoad(true)}
          onChoose={(text) => choose('load', text)}
        />
      </View>
    </WithErrorText>
  );
}

/** Long enough for a press on a button, in milliseconds. */
const PRESS_TIME = 300;

/**
 * The list's position is controlled through the store, so the component needs no reference to the
 * list.
 */
const scrollPage = (offset: number) => dispatch(offsetVirtualizedList({ offset, animated: true }));

interface AmountInputProps {
  field?: AutoLoadAmountField;
  amount: string;
  /**
   * An empty string means that there is no error.
   */
  message: string;
  autoFocus?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
  /** Called with the amount as it is written on the pressed button. */
  onChoose: (text: string) => void;
}

/**
 * The value, the lock and the focus setting are placed after the server's field in the spread, so
 * they override it. The text field is always passed as disabled and shows what the buttons have
 * chosen. The rest parameter hands onFocus and onBlur to it.
 */
function AmountInput({ field, amount, message, autoFocus, onChoose, ...focus }: AmountInputProps) {
  const { formatViewStylesForUI } = useStyles();
  // Suggestions without a title are dropped, since the title serves as the key and as the source
  // of the amount. On a press its first character is cut off, so "₹500" is passed on as "500".
  const buttons = listOf(field?.suggestionOptions?.suggestions).flatMap(({ value }) =>
    value?.title ? [{ value, title: value.title }] : [],
  );
  return (
    <View style={styles.amount}>
      <WithErrorText
        text={message}
        variant={TypographyVariant.Body1}
        weight={FontWeight.Medium}
        style={styles.message}
      >
        <InputTextField
          {...focus}
          commonProps={getCommonProps({ ...field, value: amount, disabled: true, autoFocus })}
          viewType="OUTLINE"
          hideFocusedBorder
          isErrored={message !== ''}
          componentStyles={{
            outerContainerStyle: formatViewStylesForUI(field?.outerContainerStyle),
          }}
        />
      </WithErrorText>
      {buttons.length > 0 ? (
        // Both rows may offer the same amounts. For screen readers, the label tells them apart.
        <View role="group" aria-label={field?.label} style={styles.buttons}>
          {buttons.map(({ value, title }) => (
            <DefaultButton key={title} value={value} onClick={() => onChoose(title.slice(1))} />
          ))}
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  amounts: { gap: 24 },
  amount: { gap: 8 },
  message: { fontSize: 12, color: '#FA2617' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
