/*
 * Declares what a submit button takes: its record, its state flags and the callbacks for its
 * owner. The component draws nothing, so it calls neither onSubmit nor onClick, and its props have
 * no effect on the screen.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import type { ImageView } from '@/designsystem/image/ImageComponent';
import type { Action } from '@/network/wire/action';
import type { ConsentCheckboxState, SubmitButtonData } from '@/network/wire/form';

export interface SubmitButtonProps {
  submitButton: SubmitButtonData;
  isDisabled?: boolean;
  isLoading?: boolean;
  /** `checkboxes` come with a press only. */
  onSubmit: (
    action: Action,
    isConsentGiven: boolean,
    checkboxes?: readonly ConsentCheckboxState[],
  ) => void;
  onClick?: (action: Action) => void;
  containerStyle?: StyleProp<ViewStyle>;
  CustomImageComponent?: ImageView;
}

export function SubmitButton(_props: SubmitButtonProps) {
  return null;
}
