import type { ButtonValue } from '@/network/wire/ButtonValue';

/** What every variant of `TesselButton` takes. */
export interface ButtonProps {
  value: ButtonValue;
  isDisabled?: boolean;
  isLoading?: boolean;
  onClick?: () => void;
}
