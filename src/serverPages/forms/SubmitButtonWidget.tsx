/*
 * Draws a submit area that belongs to no form and sends its actions through `useSubmission`, whose
 * loading flag also disables the button.
 */
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { SubmitButtonData } from '@/network/wire/form';
import type { WidgetProps } from '@/network/wire/widget';
import { useSubmission } from './formHost';
import { SubmitButton } from './SubmitButton';

/** A submit area without a form. */
export function SubmitButtonWidget({
  widgetData: { submitButton },
}: WidgetProps<{ submitButton?: SubmitButtonData }>) {
  const { submit, isLoading } = useSubmission();
  const { formatViewStylesForUI } = useStyles();
  return submitButton ? (
    <ErrorBoundary resetKey={submitButton}>
      <SubmitButton
        submitButton={submitButton}
        isDisabled={isLoading}
        isLoading={isLoading}
        onSubmit={(action, isConsentGiven, checkboxes) => {
          // Two checkbox states are sent as an array of two, while an empty or absent list falls
          // back to the single boolean.
          const consent = checkboxes?.length ? checkboxes : isConsentGiven;
          // If the record has no consent, `consentData` stays an empty object and the boolean is
          // dropped.
          submit(action, { consentData: submitButton.consent ? { consent } : {} });
        }}
        onClick={(action) => submit(action)}
        containerStyle={[{ paddingTop: 0 }, formatViewStylesForUI(submitButton.containerStyle)]}
      />
    </ErrorBoundary>
  ) : null;
}
