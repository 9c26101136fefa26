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

/** A submit area whose button "Send" opens a page with the values that the server received. */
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

/** A slot with a form. `formId` identifies both of them. */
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

/** A page for one or more forms, which users can open without logging in. */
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
