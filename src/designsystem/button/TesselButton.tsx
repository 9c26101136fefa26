import type { ReactElement } from 'react';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import { ownEntry } from '@/platform/json/ownEntry';
import { useRegisteredActionHandler } from './actionHandler';
import type { ButtonProps } from './ButtonProps';
import { ButtonWithTag } from './ButtonWithTag';
import { DefaultButton } from './DefaultButton';
import { ExpandableButton } from './ExpandableButton';
import { StoredTimerButton } from './StoredTimerButton';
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
