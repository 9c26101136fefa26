/*
 * Draws an optional title, a column of rows with a name and a value, and an optional submit
 * button. Taps take two separate paths: buttons inside the row texts call the one handler from
 * `useTapAction`, while the submit button runs its action through an action handler of its own and
 * shows that handler's loading state. `KeyValueView` can also be used without the widget, as it
 * gets its tap handler as a prop.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { TesselTextView } from '@/designsystem/text/TextView';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { SubmitButtonData } from '@/network/wire/form';
import type { KeyValuePair, KeyValueWidgetData } from '@/network/wire/list';
import type { ServerViewStyle } from '@/network/wire/style';
import type { RichTextValue } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap, useTapAction } from '@/serverPages/actions/useTapAction';
import { SubmitButton } from '@/serverPages/forms/SubmitButton';

export function KeyValueWidget({ widgetData }: WidgetProps<KeyValueWidgetData>) {
  const { title, keyValuePairs, submitButton } = widgetData;
  const tap = useTapAction();
  return (
    <View>
      {title ? (
        <TesselTextView variant={TypographyVariant.Body1}>{title.text}</TesselTextView>
      ) : null}
      {listOf(keyValuePairs).map((pair, index) => (
        <KeyValueView key={index} keyValue={pair} richTextActionHandler={tap} />
      ))}
      {submitButton ? <Submit submitButton={submitButton} /> : null}
    </View>
  );
}

interface KeyValueProps {
  keyValue: KeyValuePair;
  /** Called with the action of a button that follows one of the two texts. */
  richTextActionHandler?: (action: Action) => void;
}

/** A row with a name at its start and the value at its end. */
export function KeyValueView({
  keyValue: { richTextKey, richTextValue },
  richTextActionHandler,
}: KeyValueProps) {
  // A plain function, not a component: a component created here would be a new type at each
  // render, and React would mount both texts again.
  const end = (value: RichTextValue | undefined, style: ViewStyle) => (
    <View style={style}>
      <TesselRichTextView
        richTextValue={value}
        variant={TypographyVariant.Body2}
        onAction={richTextActionHandler}
      />
    </View>
  );
  return (
    <View style={styles.row}>
      {end(richTextKey, styles.key)}
      {end(richTextValue, styles.value)}
    </View>
  );
}

/**
 * A component of its own, because hooks can't be called conditionally. This way the action handler
 * exists only if there is a button.
 */
function Submit({ submitButton }: { submitButton: SubmitButtonData }) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  const { formatViewStylesForUI } = useStyles();
  const { value, action } = submitButton.button ?? {};
  // The button scales its style once more. The server's sizes are meant to be scaled twice.
  const style = value?.style && (formatViewStylesForUI(value.style) as ServerViewStyle);
  // The data is copied, not changed in place. Otherwise each further render would scale the same
  // sizes again.
  return (
    <SubmitButton
      submitButton={{ ...submitButton, button: { value: value && { ...value, style }, action } }}
      isDisabled={value?.disabled === true}
      isLoading={actionHandler.actionState.isLoading}
      onSubmit={() => tap(action)}
      CustomImageComponent={TesselImageComponent}
    />
  );
}

/**
 * In a row 360 wide, a long value gets at most 216, which leaves 128 for the key after the gap of
 * 16.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    columnGap: 16,
  },
  // Only the key shrinks, so that a short value stays on one line.
  key: { flexShrink: 1 },
  value: { maxWidth: '60%' },
});
