/*
 * Passes a button's record to `ButtonView`, with any `style` in it first converted by
 * `formatViewStylesForUI`. The conversion goes into a copy, so the caller's record stays
 * unchanged.
 */
import { TesselImageComponent } from '../image/TesselImageComponent';
import { useStyles } from '../styles/useStyles';
import type { ButtonProps } from './ButtonProps';
import { ButtonView } from './ButtonView';

export function DefaultButton({ value, isDisabled, isLoading, onClick }: ButtonProps) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <ButtonView
      value={value.style ? { ...value, style: formatViewStylesForUI(value.style) } : value}
      isDisabled={isDisabled}
      isLoading={isLoading}
      onClick={onClick}
      CustomImageComponent={TesselImageComponent}
    />
  );
}
