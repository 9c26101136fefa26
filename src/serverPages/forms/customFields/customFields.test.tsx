/*
 * Draws a real form with one custom field and checks when a server error for that field goes away.
 * Each test starts with drawForm, then hands over the error by drawing the same form again with
 * more props, and finally brings either a fresh record or a press on an amount. The error's text
 * and the state of the "Send" button are checked together, since the button stays disabled while
 * the error stands. The record builders take only a start value, so two records from one builder
 * differ in nothing else.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import type {
  AutoLoadAmountField,
  AutoLoadAmountPillField,
  FormFieldValue,
} from '@/network/wire/form';
import type { FormState } from '../FormState';
import { ZeniForm, type FormProps } from '../ZeniForm';
import { CustomFieldsFactory } from './CustomFieldsFactory';

// The form is drawn outside a navigator, so the focus hook gets a fixed answer while the rest of
// the module stays real.
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useIsFocused: () => true,
}));

ZeniForm.registerCustomFieldFactory(new CustomFieldsFactory());

const custom = (customFieldData: FormFieldValue['customFieldData']): FormFieldValue[] => [
  { formFieldType: 'CUSTOM', name: 'own', mandatory: true, customFieldData },
];
const text = (name: string, value: string): FormFieldValue => ({
  formFieldType: 'TEXT_BOX',
  name,
  label: name,
  value,
});
/**
 * The screen shows `title`, which the tests press. Start values such as "600" are compared with
 * `actualTitle`, so they have no currency sign.
 */
const amount = { title: '₹500', actualTitle: '500' };
const button = (name: string, value: string): AutoLoadAmountField => ({
  name,
  value,
  suggestionOptions: { suggestions: [{ value: amount }] },
});
const pill = (name: string, value: string): AutoLoadAmountPillField => ({
  name,
  options: [{ actionButton: { value: amount } }],
  selectedOption: { actionButton: { value: { actualTitle: value } } },
});

/** One record of each custom field, made with the given start value. */
const fields = {
  address: (start: string) =>
    custom({
      customFieldType: 'PINCODE',
      pincode: { value: text('pin', start) },
      city: text('city', 'Pune'),
      state: text('state', 'Maharashtra'),
    } as never),
  'search box': (start: string) =>
    custom({ customFieldType: 'SEARCH_BOX', searchBox: text('bank', start) } as never),
  'auto-load amounts': (start: string) =>
    custom({
      customFieldType: 'UPI_AUTOLOAD_EDIT_AMOUNT',
      autoloadThresholdAmount: button('trigger', '500'),
      autoloadAmount: button('load', start),
    } as never),
  'auto-load pills': (start: string) =>
    custom({
      customFieldType: 'UPI_AUTOLOAD_EDIT_AMOUNT_V2',
      autoloadThresholdAmount: pill('trigger', '500'),
      autoloadAmount: pill('load', start),
    } as never),
};

async function drawForm(first: FormFieldValue[]) {
  let state: FormState | undefined;
  const form = (props: Partial<FormProps>) => (
    <Provider store={store}>
      <ZeniForm.Form
        fields={first}
        onFormStateChange={(next) => (state = next)}
        submitButton={{ button: { value: { title: 'Send' }, action: { type: 'SEND' } } }}
        {...props}
      />
    </Provider>
  );
  const { rerender } = await render(form({}));
  await screen.findByRole('button', { name: 'Send' });
  return {
    held: () => JSON.stringify(state?.fieldValueMap.get('own')?.data),
    // Props from an earlier call aren't kept: whatever is left out falls back to the values in
    // `form`. That is why the first test passes `serverErrorMap` again along with the new record.
    give: (props: Partial<FormProps>) => rerender(form(props)),
  };
}

test.each(Object.entries(fields))(
  'the server’s error for the %s stays until a fresh record brings another value',
  async (_, fieldsWith) => {
    const { held, give } = await drawForm(fieldsWith('600'));
    const serverErrorMap = { own: 'Not possible' };
    await give({ serverErrorMap });
    screen.getByText('Not possible');
    expect(screen.getByRole('button', { name: 'Send' })).toBeDisabled();

    // The same error map object goes in again, so the error can only vanish because of the new
    // record, not because the server's map was emptied.
    await give({ serverErrorMap, fields: fieldsWith('700'), dataId: '2' });
    expect(held()).toContain('"700"');
    expect(screen.queryByText('Not possible')).toBeNull();
    expect(screen.getByRole('button', { name: 'Send' })).toBeEnabled();
  },
);

test.each(['auto-load amounts', 'auto-load pills'] as const)(
  'choosing a refused amount again removes the server’s error: %s',
  async (name) => {
    const { give } = await drawForm(fields[name]('500'));
    await give({ serverErrorMap: { own: 'Try later' } });
    // Both rows offer "₹500", hence the index. Both also start at "500", so this press changes no
    // value, and the error has to go even so.
    await userEvent.press(screen.getAllByText('₹500')[0]!);
    expect(screen.queryByText('Try later')).toBeNull();
    expect(screen.getByRole('button', { name: 'Send' })).toBeEnabled();
  },
);
