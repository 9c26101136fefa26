import { useContext, useMemo, type ComponentType } from 'react';
import type { Action } from '@/network/wire/action';
import { FormFieldType, type FormFieldValue, type TextBoxFieldValue } from '@/network/wire/form';
import { ownEntry } from '@/platform/json';
import { lazyView } from '@/platform/ui/lazyView';
import { FormsContext, useFieldErrors } from './FormsContext';

/** What the view of a field receives. */
export interface FieldViewProps<Field extends FormFieldValue = FormFieldValue> {
  field: Field;
  /**
   * The field's new value, or nothing while it has none. What a view reports when it is first shown
   * isn't changed by the user: `interacted` is false.
   */
  onChange: (value?: unknown, interacted?: boolean) => void;
  /** The messages of what is wrong with it, or nothing. */
  onError: (errors?: readonly string[]) => void;
  isErrored?: boolean;
  onClick?: (action: Action) => void;
  /** The form is being sent. */
  isLoading?: boolean;
}

/** What a view of the app's own receives. It shows its messages itself. */
export interface CustomFieldProps<Data> {
  data: Data;
  onChange: FieldViewProps['onChange'];
  errors?: readonly string[];
}

/** The record of each kind has the form that its own view reads. */
export type FieldView = ComponentType<FieldViewProps<never>>;
export type CustomFieldView = ComponentType<CustomFieldProps<never>>;

const textBox = lazyView(async () => (await import('./texts/TextBoxField')).TextBoxField);

/** Every other kind is a text box too. */
const FIELDS_MAP: Readonly<Partial<Record<FormFieldType, FieldView>>> = {
  TEXT_BOX: textBox,
  ACTION: lazyView(async () => (await import('./choices/ActionField')).ActionField),
  DATE: lazyView(async () => (await import('./dates/DateField')).DateField),
  CHECKBOX: lazyView(async () => (await import('./choices/CheckboxField')).CheckboxField),
  DROPDOWN: lazyView(async () => (await import('./choices/DropdownField')).DropdownField),
  DATE_RANGE: lazyView(async () => (await import('./dates/DateRangeField')).DateRangeField),
};

/** The app's own views, by their custom kind. */
const CUSTOM_FIELDS_MAP = new Map<string, FieldView>();
let customFactory: BaseCustomFieldsFactory | undefined;

/** Finds the view of a field. */
export const FieldMapper = {
  /** The same view each time; none for a field of the app's own that nobody brings a view for. */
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

  /** The view whose code has to be there before the field is. */
  codeOf(field: FormFieldValue): object | undefined {
    return field.formFieldType === FormFieldType.CUSTOM
      ? customFactory?.mapper(field.customFieldData?.customFieldType)
      : FieldMapper.mapper(field);
  },

  /** The first factory stays. */
  registerCustomMapper(factory: BaseCustomFieldsFactory): void {
    customFactory ??= factory;
  },
};

export function isTextBox(field: FormFieldValue): field is TextBoxFieldValue {
  return FieldMapper.mapper(field) === textBox;
}

/** Fits the app's own views into forms. */
export abstract class BaseCustomFieldsFactory {
  /** The app's view for a custom kind. */
  abstract mapper(customFieldType?: string): CustomFieldView | undefined;

  getField(customFieldType: string): FieldView {
    const View = this.mapper(customFieldType) as
      | ComponentType<CustomFieldProps<unknown>>
      | undefined;

    return function CustomView({ field, onChange, onError }: FieldViewProps) {
      const errors = useFieldErrors(field.name);
      const form = useContext(FormsContext);
      // The inputs inside show what the view gives them, whatever the form's fields are called.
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
