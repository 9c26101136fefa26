import { useContext, useMemo, type ComponentType } from 'react';
import type { Action } from '@/network/wire/action';
import { FormFieldType, type FormFieldValue, type TextBoxFieldValue } from '@/network/wire/form';
import { ownEntry } from '@/platform/json';
import { lazyView } from '@/platform/ui/lazyView';
import { FormsContext, useFieldErrors } from './FormsContext';

/** The props of a field's view. */
export interface FieldViewProps<Field extends FormFieldValue = FormFieldValue> {
  field: Field;
  /**
   * Reports the field's new value, or `undefined` if the field has none. `interacted` is false if
   * the user hasn't changed the value, for example when the view is first shown.
   */
  onChange: (value?: unknown, interacted?: boolean) => void;
  /** Reports the field's error messages, or `undefined` if its value is fine. */
  onError: (errors?: readonly string[]) => void;
  isErrored?: boolean;
  onClick?: (action: Action) => void;
  /** Whether the form is being sent. */
  isLoading?: boolean;
}

/** The props of a custom field's view. Such a view shows its error messages itself. */
export interface CustomFieldProps<Data> {
  data: Data;
  onChange: FieldViewProps['onChange'];
  errors?: readonly string[];
}

/** Each view reads its own kind of record, so the type of the record is left open here. */
export type FieldView = ComponentType<FieldViewProps<never>>;
export type CustomFieldView = ComponentType<CustomFieldProps<never>>;

const textBox = lazyView(async () => (await import('./texts/TextBoxField')).TextBoxField);

/** The views by the kinds of fields. A kind that isn't listed is drawn as a text box. */
const FIELDS_MAP: Readonly<Partial<Record<FormFieldType, FieldView>>> = {
  TEXT_BOX: textBox,
  ACTION: lazyView(async () => (await import('./choices/ActionField')).ActionField),
  DATE: lazyView(async () => (await import('./dates/DateField')).DateField),
  CHECKBOX: lazyView(async () => (await import('./choices/CheckboxField')).CheckboxField),
  DROPDOWN: lazyView(async () => (await import('./choices/DropdownField')).DropdownField),
  DATE_RANGE: lazyView(async () => (await import('./dates/DateRangeField')).DateRangeField),
};

/** The views of the custom fields that were drawn so far, by their custom type. */
const CUSTOM_FIELDS_MAP = new Map<string, FieldView>();
let customFactory: BaseCustomFieldsFactory | undefined;

/** Finds the view that draws a field. */
export const FieldMapper = {
  /**
   * Returns the same view each time, so that a redrawn field keeps its state. `undefined` for a
   * custom field without a type, or before a factory is registered.
   */
  getField(field: FormFieldValue): FieldView | undefined {
    const customKind = field.customFieldData?.customFieldType;
    if (field.formFieldType !== FormFieldType.CUSTOM || !customKind) {
      return FieldMapper.mapper(field);
    }
    const view = CUSTOM_FIELDS_MAP.get(customKind) ?? FieldMapper.mapper(field);
    if (view) {
      CUSTOM_FIELDS_MAP.set(customKind, view);
    }
    return view;
  },

  mapper({ formFieldType, customFieldData }: FormFieldValue): FieldView | undefined {
    if (formFieldType === FormFieldType.CUSTOM) {
      const customKind = customFieldData?.customFieldType;
      return customKind ? customFactory?.getField(customKind) : undefined;
    }
    return ownEntry(FIELDS_MAP, formFieldType ?? '') ?? textBox;
  },

  /** The view whose code has to be loaded before the field can be drawn. */
  codeOf(field: FormFieldValue): object | undefined {
    return field.formFieldType === FormFieldType.CUSTOM
      ? customFactory?.mapper(field.customFieldData?.customFieldType)
      : FieldMapper.mapper(field);
  },

  /** Only the first factory is registered. */
  registerCustomMapper(factory: BaseCustomFieldsFactory): void {
    customFactory ??= factory;
  },
};

export function isTextBox(field: FormFieldValue): field is TextBoxFieldValue {
  return FieldMapper.mapper(field) === textBox;
}

/** Wraps the views of custom fields so that forms can draw them. */
export abstract class BaseCustomFieldsFactory {
  /** Finds the view for a custom type. */
  abstract mapper(customFieldType?: string): CustomFieldView | undefined;

  getField(customFieldType: string): FieldView {
    const View = this.mapper(customFieldType) as
      | ComponentType<CustomFieldProps<unknown>>
      | undefined;

    return function CustomView({ field, onChange, onError }: FieldViewProps) {
      const errors = useFieldErrors(field.name);
      const form = useContext(FormsContext);
      // The inputs inside show the values that the view gives them. With the form's field names, an
      // input would show the form's value if it had the name of one of the fields.
      const inner = useMemo(() => ({ ...form, totalFields: [] }), [form]);
      return View ? (
        <FormsContext value={inner}>
          <View
            data={field.customFieldData}
            errors={errors}
            onChange={(value, interacted) => {
              onChange(value, interacted);
              onError();
            }}
          />
        </FormsContext>
      ) : null;
    };
  }
}
