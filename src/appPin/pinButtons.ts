import type { ButtonValue } from '@/network/wire/ButtonValue';

export const MPINPageEnabledButtonValue: ButtonValue = {
  type: 'MPINEnabledButtonValue',
  title: 'Continue',
  buttonViewType: 'SOLID',
};

export const MPINPageDisabledButtonValue: ButtonValue = {
  type: 'MPINDisabledButtonValue',
  disabledTitle: 'Continue',
  buttonViewType: 'SOLID',
};

export const ForgotMPINButtonValue: ButtonValue = {
  type: 'MPINDisabledButtonValue',
  title: 'Forgot App PIN',
};
