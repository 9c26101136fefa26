/*
 * Draws the form from the record in widgetData and keeps only what the user can change: the text
 * of the amount and the choice at the auto-load switch. Typing and the buttons with amounts write
 * to the same text, and the errors are worked out from that text and the record on each render. On
 * submit, loadAction merges the text and the switch into the server's action, and the form's
 * submit function gets the result. When a new record arrives, the values that the user has changed
 * are normally kept, while untouched ones follow the server.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import { errorsOfAmount } from '@/money/payments/amount/useAmountEntry';
import type { AmountInputValue, UPILiteAddMoneyWidgetData } from '@/network/wire/upiLite';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf, textOf } from '@/platform/json';
import { useKeyboardHeight, usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { followStart } from '@/serverPages/forms/followStart';
import { useSubmission } from '@/serverPages/forms/formHost';
import { SubmitBelowPage } from '@/serverPages/forms/SubmitBelowPage';
import type { SubmitButtonProps } from '@/serverPages/forms/SubmitButton';
import { useRecordState } from '@/serverPages/forms/useRecordState';
import { reportAmountPress } from '../autoLoad/autoLoad';
import { getParsedAmount, amountAfterUpdate, loadAction, isInitiallyOn } from './addMoneyRules';
import { AmountInputComponent } from './AmountInput';
import { AutoLoadSummaryView } from './AutoLoadSummary';

/** The form for adding money to the UPI Lite wallet. */
export function UPILiteAddMoneyWidget({ widgetData }: WidgetProps<UPILiteAddMoneyWidgetData>) {
  const { amountChips, autoLoadSummary, submitButton } = widgetData;
  // The fallback is a shared constant, so a record without an amount field doesn't produce a new
  // object on each render.
  const amountInput = widgetData.amountInput ?? noField;
  const [amount, setAmount] = useAmountText(amountInput);
  // Stays undefined until the user flips the switch. Until then, a new record can still change the
  // start position.
  const [chosen, setChosen] = useState<boolean>();
  // With ??, a choice of false also counts. If the user has switched auto-load off, a record that
  // starts it as on doesn't switch it back.
  const isSwitchedOn = chosen ?? isInitiallyOn(autoLoadSummary);
  // If auto-load is already active, there is no switch, and it must not be set up a second time.
  const isAutoLoadEnabled = isSwitchedOn && Boolean(autoLoadSummary?.infoSection?.notActivated);
  const errors = errorsOfAmount(amount, amountInput);
  const { submit, isLoading } = useSubmission();

  // An empty text disables the submit button by itself, whether or not it produces an error. Only
  // onSubmit adds the entered values to the action, while onClick passes its action on unchanged.
  return (
    <View style={styles.parts}>
      <AmountInputComponent
        amountInputValue={amountInput}
        amount={amount}
        setAmount={setAmount}
        amountError={errors}
      />
      {amountChips ? <AmountChips buttonListData={amountChips} action={setAmount} /> : null}
      {autoLoadSummary ? (
        <View style={styles.autoLoad}>
          <AutoLoadSummaryView
            summary={autoLoadSummary}
            isAutoLoadEnabled={isAutoLoadEnabled}
            setAutoLoadEnabled={setChosen}
            amount={getParsedAmount(amount)}
          />
        </View>
      ) : null}
      <TesselRichTextView
        richTextValue={widgetData.amountLimitText}
        variant={TypographyVariant.Body2}
      />
      {submitButton ? (
        <LoadButton
          submitButton={submitButton}
          isDisabled={amount === '' || errors.length > 0}
          isLoading={isLoading}
          onSubmit={(action) =>
            submit(loadAction(action, { ...widgetData, amount, isAutoLoadEnabled }))
          }
          onClick={(action) => submit(action)}
        />
      ) : null}
    </View>
  );
}

const noField: AmountInputValue = {};

/** Keeps the amount that the user has typed or picked when the page is fetched again. */
function useAmountText(field: AmountInputValue) {
  // The first function gives the start text, and the second decides what becomes of the held text
  // when the record changes.
  const [text, change] = useRecordState(field, amountAfterUpdate, (old, fresh, held) => {
    // The buttons with amounts also fill a locked field, so only a new lock replaces the amount.
    const isLockedNow = fresh.disabled && !old.disabled;
    // Start texts of both records are compared with the held text. With a start of 200, an
    // untouched field follows a new 300. After the user has picked 1000, a new 400 is ignored, but
    // 500 together with a new lock replaces it. An amount that doesn't fit leaves the held text.
    return followStart(held, amountAfterUpdate(old), amountAfterUpdate(fresh, held), isLockedNow);
  });
  // The state setter takes a function, but the field and the buttons pass a plain string, so it is
  // wrapped here.
  return [text, (next: string) => change(() => next)] as const;
}

interface AmountChipsProps {
  buttonListData: readonly RenderableComponent<ButtonValue>[];
  /** Receives the amount of the pressed button. */
  action: (amount: string) => void;
}

/**
 * The minimum width comes before the server's style in the spread, so a minWidth from the server
 * wins.
 */
function AmountChips({ buttonListData, action }: AmountChipsProps) {
  return (
    <View style={styles.chips}>
      {listOf(buttonListData).map(({ value }, index) => (
        <TesselButton
          key={index}
          value={value && { ...value, style: { minWidth: 60, ...value.style } }}
          onClick={() => {
            // This is the plain amount behind the visible title: a button that reads "₹1,000" puts
            // "1000" into the field.
            const amount = textOf(value?.actualTitle);
            action(amount);
            reportAmountPress('lite_amount_pill', amount);
          }}
        />
      ))}
    </View>
  );
}

function LoadButton(props: SubmitButtonProps) {
  const { formatViewStylesForUI } = useStyles();
  const keyboardHeight = useKeyboardHeight();
  const { insets } = usePlatformSafeArea();
  const ownStyle = props.submitButton.containerStyle;
  // An open keyboard covers the bottom inset, so the inset only counts while the keyboard is
  // closed, and 16 is the minimum. An inset of 34 gives 34 when closed and 16 when open. The
  // result is unused if the server sends its own container style.
  const paddingBottom = Math.max(keyboardHeight ? 0 : insets.bottom, 16);
  return (
    <SubmitBelowPage
      {...props}
      containerStyle={[
        ownStyle ? formatViewStylesForUI(ownStyle) : [styles.submitArea, { paddingBottom }],
        // On other systems, the whole app ends above the keyboard.
        isIOS && { marginBottom: keyboardHeight },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  parts: { gap: 20 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 4 },
  autoLoad: { marginBottom: 4 },
  submitArea: { paddingHorizontal: 24, backgroundColor: tesselPalette.white },
});
