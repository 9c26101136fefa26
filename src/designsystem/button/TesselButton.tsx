import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ButtonValue } from '@/network/wire/value';
import { ownEntry } from '@/platform/json';
import { TesselRichTextView } from '../text/RichTextView';
import { TypographyVariant } from '../tokens/typography';
import { useRegisteredActionHandler } from './actionHandler';
import { type ButtonProps, DefaultButton } from './ButtonView';
import { ExpandableButton } from './ExpandableButton';
import { StoredTimerButton } from './TimerButton';
import { ToolTipButton } from './ToolTipButton';

export interface TesselButtonProps extends Omit<ButtonProps, 'value'> {
  value?: ButtonValue | null;
  /** Shown by a button of kind TOOLTIP, in place of the record's own text. */
  tooltipText?: string;
  /** "top" or "bottom"; below the button when left out. */
  verticalTooltipPosition?: string;
  /** "left" or "right" of the button's middle; centred when left out. */
  horizontalTooltipPosition?: string;
}

type DrawButton = (props: TesselButtonProps & ButtonProps) => ReactElement;

const variants: Readonly<Record<string, DrawButton>> = {
  EXPANDABLE: (props) => <MenuButton {...props} />,
  TIMER_BUTTON: (props) => <StoredTimerButton {...props} />,
  TOOLTIP: (props) => <ToolTipButton {...props} />,
  WITH_TAG: (props) => <ButtonWithTag {...props} />,
};

/** Draws a button's record and does what its kind does when pressed; mostly it calls `onClick`. */
export function TesselButton({ value, ...state }: TesselButtonProps) {
  if (!value) {
    return null;
  }
  const draw = ownEntry(variants, value.buttonViewType ?? '');
  return draw ? draw({ ...state, value }) : <DefaultButton {...state} value={value} />;
}

/** The entries of its menu run their own actions. */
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

/** Its tag straddles the button's upper edge. */
function ButtonWithTag({ value, isDisabled, isLoading, onClick }: ButtonProps) {
  const [rise, setRise] = useState(0);
  return (
    <View style={styles.column}>
      <View
        style={[styles.tag, { transform: [{ translateY: -rise }] }]}
        onLayout={({ nativeEvent }) => setRise(nativeEvent.layout.height / 2 + 2)}
      >
        <TesselRichTextView richTextValue={value.tag} variant={TypographyVariant.Body2} />
      </View>
      <DefaultButton
        value={value}
        isDisabled={isDisabled}
        isLoading={isLoading}
        onClick={onClick}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexDirection: 'column', alignItems: 'center' },
  tag: { position: 'absolute', top: 0, zIndex: 1 },
});
