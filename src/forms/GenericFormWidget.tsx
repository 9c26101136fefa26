/*
 * Draws a form that the server describes and sends its result back: the record's components become
 * the fields of ZeniForm.Form, and a submit goes to the action handler with the form's id as its
 * key.
 */
import { useMemo } from 'react';
import { useActionHandler } from '@/actions/useActionHandler';
import { CardMapper } from '@/cards/ValueMapper';
import type { FormFieldValue, FormWidgetData } from '@/network/wire/form';
import type { WidgetProps } from '@/network/wire/widget';
import { CustomFieldsFactory } from './customFields/CustomFieldsFactory';
import { useConstructor } from './FormsContext';
import { ZeniForm } from './ZeniForm';

/** A form on a server's page. */
export function GenericFormWidget({ widgetData, dataId }: WidgetProps<FormWidgetData>) {
  useConstructor(() => {
    ZeniForm.registerCardFactory((card) => CardMapper(card));
    ZeniForm.registerCustomFieldFactory(new CustomFieldsFactory());
  });
  const { handler, actionState } = useActionHandler();
  // Missing components and those without a value drop out, so [{ value: a }, null, {}] gives [a].
  // The array stays the same until widgetData changes, even when actionState causes a new render.
  const fields = useMemo(
    () =>
      (widgetData.renderableComponents ?? [])
        .map((component) => component?.value)
        .filter((field): field is FormFieldValue => Boolean(field)),
    [widgetData],
  );
  return (
    <ZeniForm.Form
      dataId={dataId}
      formId={widgetData.formId}
      fields={fields}
      submitButton={widgetData.submitButton}
      isLoading={actionState.isLoading}
      useSubmit={(action, formData) =>
        void handler(action, { formKey: widgetData.formId, formData })
      }
    />
  );
}
