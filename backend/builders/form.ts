import type {
  CheckboxFieldValue,
  FormFieldValue,
  FormWidgetData,
  SubmitButtonData,
  TextBoxFieldValue,
} from '@/network/wire/form';
import type { PageData, Slot } from '@/network/wire/page';
import type { PageSource } from '../answers/sources.ts';
import { action } from './action.ts';
import { page, slot, widget } from './page.ts';
import { titleSlot } from './widgets.ts';

/** "Send" opens what has arrived; the options change the submit area. */
export function submitButton(options: SubmitButtonData = {}): SubmitButtonData {
  return {
    button: { value: { title: 'Send', buttonViewType: 'SOLID' }, action: action('DEV__FORM') },
    ...options,
  };
}

export function textBox(
  name: string,
  label: string,
  options: TextBoxFieldValue = {},
): TextBoxFieldValue {
  return { formFieldType: 'TEXT_BOX', name, label, ...options };
}

export function checkbox(
  name: string,
  text: string,
  options: CheckboxFieldValue = {},
): CheckboxFieldValue {
  return { formFieldType: 'CHECKBOX', name, actionText: { value: { text } }, ...options };
}

/** A form whose key is the id of its slot. */
export function formSlot(
  formId: string,
  fields: readonly FormFieldValue[],
  options: FormWidgetData = {},
): Slot {
  const data: FormWidgetData = {
    formId,
    renderableComponents: fields.map((value) => ({ value })),
    submitButton: submitButton(),
    ...options,
  };
  return slot(formId, widget('FORM_V4', data));
}

/** A page with a form or several. */
export function formPage(title: string, slots: readonly Slot[], pageData?: PageData): PageSource {
  const name = title.replaceAll(' ', '');
  return {
    open: true,
    answer: () =>
      page({ pn: name, pgid: name.toLowerCase() }, [titleSlot(title), ...slots], {
        pageTitle: title,
        ...pageData,
      }),
  };
}
