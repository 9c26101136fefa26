import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { createFormStore, FormsContext } from '../FormsContext';
import { getInitialFormState, getValueChangeAction, type InitFormData } from '../FormState';
import { AmountWithCurrency } from './AmountWithCurrency';
import { getCommonProps } from './commonProps';
import { InputTextField } from './InputTextField';
import { MaskInputField } from './MaskInputField';

/** Draws an input for the form field "number", and returns access to the form. */
async function renderInForm(
  draw: (onChange: (value: string, isTyped: boolean) => void) => ReactElement,
  value: string,
  initFormData: InitFormData = {},
) {
  const fields = [{ formFieldType: 'TEXT_BOX', name: 'number', value }] as const;
  const store = createFormStore(getInitialFormState(fields));
  const change = (next: string, isTyped: boolean) =>
    store.dispatch(getValueChangeAction('number', next, isTyped));
  const form = (given: InitFormData) => (
    <FormsContext value={{ store, initFormData: given, totalFields: ['number'] }}>
      {draw(change)}
    </FormsContext>
  );
  const { rerender } = await render(form(initFormData));
  const give = (given: InitFormData) => rerender(form(given));
  return { store, give, held: () => store.getState().fieldValueMap.get('number') };
}

const commonProps = { name: 'number', label: 'Number' };

test('an amount always shows the form’s value, keeps all its digits and reports it without commas', async () => {
  const { store, held } = await renderInForm(
    (onChange) => (
      <AmountWithCurrency
        // If these limits held back the last digit, the user would pay a tenth.
        commonProps={{
          ...commonProps,
          inputType: 'CURRENCY',
          maxLength: 5,
          validationRegex: '^\\d{4}$',
        }}
        fieldName="number"
        onChange={onChange}
      />
    ),
    '1,500',
  );
  const input = screen.getByLabelText('Number');
  expect(input).toHaveDisplayValue('1,500');
  expect(held()).toEqual({ data: '1500', interacted: false });

  await userEvent.type(input, '0x');
  expect(input).toHaveDisplayValue('15,000');
  expect(held()).toEqual({ data: '15000', interacted: true });

  // These are two numbers, and not 1,020.
  await fireEvent.changeText(input, '10 20');
  expect(held()).toEqual({ data: '15000', interacted: true });

  await act(() => store.dispatch(getValueChangeAction('number')));
  expect(input).toHaveDisplayValue('');
});

test('an amount that the server sends as a number is shown like a text', async () => {
  const props = getCommonProps({ ...commonProps, value: 1500 as unknown as string });
  await render(<AmountWithCurrency commonProps={props} />);
  expect(screen.getByLabelText('Number')).toHaveDisplayValue('1,500');
});

test('a pasted number keeps all its digits, and one that is too long is refused', async () => {
  const { held } = await renderInForm(
    (onChange) => (
      <InputTextField
        commonProps={{ ...commonProps, inputType: 'NUMBER_PAD', maxLength: 6 }}
        fieldName="number"
        onChange={onChange}
      />
    ),
    '',
  );
  const input = screen.getByLabelText('Number');
  await userEvent.paste(input, '\u202A560 001\u202C\n');
  expect(held()?.data).toBe('560001');
  await userEvent.paste(input, '5600012');
  expect(held()?.data).toBe('560001');
});

test('a masked number takes the host’s value each time that the host gives one', async () => {
  const { held, give } = await renderInForm(
    (onChange) => (
      <MaskInputField
        commonProps={commonProps}
        fieldName="number"
        maxLength={8}
        specialCharIndices={[4]}
        onChange={onChange}
      />
    ),
    '11112222',
    { number: '12345678' },
  );
  expect(screen.getByLabelText('Number')).toHaveDisplayValue('1234 5678');
  expect(held()).toEqual({ data: '12345678', interacted: false });

  await userEvent.clear(screen.getByLabelText('Number'));
  await give({ number: '12345678' });
  expect(held()).toEqual({ data: '12345678', interacted: true });
});
