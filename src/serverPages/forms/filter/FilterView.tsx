/*
 * Connects a filter form to its host: it supplies the fields and start values, lets
 * `FilterComponent` draw them, and decides where the choices go. Applying turns the form's state
 * into form data, which is given to the host or sent to the server. If the answer to a submission
 * carries tracking, that is reported as an event.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import type { Action } from '@/network/wire/action';
import type { FormWidgetData } from '@/network/wire/form';
import type { Tracking } from '@/network/wire/tracking';
import { EventManager } from '@/platform/analytics/EventManager';
import { fieldsIn, useFormFactories, useFormSubmission } from '../formHost';
import type { FormState } from '../FormState';
import { ZeniForm } from '../ZeniForm';
import { FilterComponent } from './FilterComponent';
import { filterFormData, type FilterFormData } from './filterRules';

interface FilterViewProps {
  filterWidgetData: FormWidgetData;
  /** Takes the choices. Without it, the action of the apply button sends them to the server. */
  onApply?: (formData: FilterFormData) => void;
  /**
   * Gets neither the clear button's action nor the form's state, as both are dropped on the way.
   */
  onClearAll?: () => void;
  dataId?: string;
  /** The filters that were applied last. */
  initFormState?: FilterFormData;
}

/** The filters of a list. Choices that the user doesn't apply are lost when the view closes. */
export function FilterView(props: FilterViewProps) {
  const { filterWidgetData, dataId } = props;
  const { formId, applyButton, clearAllButton, submitButton } = filterWidgetData;
  useFormFactories();
  // Only the value from the first drawing counts. New start values need a newly mounted view, and
  // the same is true of the fields below.
  const [initFormData] = useState(props.initFormState);
  const [fields] = useState(() => fieldsIn(filterWidgetData));
  const { submitForm, isLoading, serverErrorMap } = useFormSubmission((tracking) =>
    reportAnswer(tracking, submitButton?.autoSubmit),
  );

  function onFilterApply(action: Action | undefined, state: FormState) {
    const formData = filterFormData(state);
    // A host's callback takes precedence over the button's action. With neither of them, applying
    // does nothing.
    if (props.onApply) {
      props.onApply(formData);
    } else if (action) {
      submitForm(action, { formKey: formId, formData });
    }
  }
  // The form may keep old callbacks, so they read the current ones from this ref.
  const current = { onFilterApply, onClearAll: props.onClearAll };
  const callbacks = useRef(current);
  // Updates the ref after each drawing and before the user can tap again, so even an old callback
  // reaches the current props.
  useLayoutEffect(() => {
    callbacks.current = current;
  });

  return (
    <ErrorBoundary>
      <ZeniForm.Form
        dataId={dataId}
        formId={formId}
        fields={fields}
        isLoading={isLoading}
        serverErrorMap={serverErrorMap}
        initFormData={initFormData}
        renderComponent={(layout) => (
          <FilterComponent
            fields={layout.fields}
            onValueChange={layout.onValueChange}
            formState={layout.formState}
            applyButton={applyButton}
            clearAllButton={clearAllButton}
            onFilterApply={(action, state) => callbacks.current.onFilterApply(action, state)}
            onClearAll={() => callbacks.current.onClearAll?.()}
          />
        )}
      />
    </ErrorBoundary>
  );
}

function reportAnswer(tracking: Tracking = {}, isSentByItself = false): void {
  if (Object.keys(tracking).length > 0) {
    // The tracking is spread last, so an `en` or `cv` of its own would replace the values made
    // here.
    EventManager.triggerEvent({
      en: `${tracking.ck}_functional`,
      cv: isSentByItself ? 'AutoRead' : 'Manual',
      ...tracking,
    });
  }
}
