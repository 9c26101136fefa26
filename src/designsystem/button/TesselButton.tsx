import { useState, type ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ButtonValue } from '@/network/wire/value';
import { ownEntry } from '@/platform/json';
import { TesselRichTextView } from '../text/RichTextView';
import { TypographyVariant } from '../tokens/typography';
import { useRegisteredActionHandler } from './buttonActionHandler';
import { DefaultButton, type ButtonProps } from './ButtonView';
import { ExpandableButton } from './ExpandableButton';
import { TimerButton } from './TimerButton';
import { ToolTipButton, type ToolTipButtonProps } from './ToolTipButton';

/** The tooltip's props only matter for buttons of kind TOOLTIP. */
export interface TesselButtonProps extends Omit<ToolTipButtonProps, 'value'> {
  value?: ButtonValue | null;
}

type DrawButton = (props: ToolTipButtonProps) => ReactElement;

const variants: Readonly<Record<string, DrawButton>> = {
  EXPANDABLE: (props) => <MenuButton {...props} />,
  TIMER_BUTTON: (props) => <TimerButton {...props} />,
  TOOLTIP: (props) => <ToolTipButton {...props} />,
  WITH_TAG: (props) => <ButtonWithTag {...props} />,
};

/** Draws a button from its record. Most kinds call `onClick`, others open a menu or a tooltip. */
export function TesselButton({ value, ...state }: TesselButtonProps) {
  if (!value) {
    return null;
  }
  const draw = ownEntry(variants, value.buttonViewType ?? '');
  return draw ? draw({ ...state, value }) : <DefaultButton {...state} value={value} />;
}

/** A button that opens a menu, whose entries run their own actions. */
function MenuButton({ value, isDisabled, isLoading }: ButtonProps) {
  const { handler, actionState } = useRegisteredActionHandler();
  return (
    <ExpandableButton
      value={value}
      isDisabled={isDisabled}
      isLoading={isLoading}
      onClick={handler}
      isActionLoading={actionState.isLoading}
      isActionSuccess={actionState.isSuccess}
      EntryButton={TesselButton}
    />
  );
}

/** A button with a tag across its upper edge. */
export function ButtonWithTag(props: ButtonProps) {
  const [rise, setRise] = useState(0);
  return (
    <View style={styles.column}>
      <View
        style={[styles.tag, { transform: [{ translateY: -rise }] }]}
        onLayout={({ nativeEvent }) => setRise(nativeEvent.layout.height / 2 + 2)}
      >
        <TesselRichTextView richTextValue={props.value.tag} variant={TypographyVariant.Body2} />
      </View>
      <DefaultButton {...props} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexDirection: 'column', alignItems: 'center' },
  tag: { position: 'absolute', top: 0, zIndex: 1 },
});
