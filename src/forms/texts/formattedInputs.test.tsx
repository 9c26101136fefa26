import { act, render, screen, userEvent } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { createFormStore, FormsContext } from '../FormsContext';
import { getInitialFormState, getValueChangeAction, type InitFormData } from '../FormState';
import { AmountWithCurrency } from './AmountWithCurrency';
import { MaskInputField } from './MaskInputField';

/** Draws an input for the form's field "number" and returns what the form holds for it. */
async function renderInForm(
  draw: (onChange: (value: string, isTyped: boolean) => void) => ReactElement,
  value: string,
  initFormData: InitFormData = {},
) {
  const fields = [{ formFieldType: 'TEXT_BOX', name: 'number', value }] as const;
  const store = createFormStore(getInitialFormState(fields));
  const change = (next: string, isTyped: boolean) =>
    store.dispatch(getValueChangeAction('number', next, isTyped));
  await render(
    <FormsContext value={{ store, initFormData, totalFields: ['number'] }}>
      {draw(change)}
    </FormsContext>,
  );
  return { store, held: () => store.getState().fieldValueMap.get('number') };
}

const commonProps = { name: 'number', label: 'Number' };

test('an amount always shows what the form holds, and puts a start value right', async () => {
  const { store, held } = await renderInForm(
    (onChange) => (
      <AmountWithCurrency commonProps={commonProps} fieldName="number" onChange={onChange} />
    ),
    '1,500',
  );
  const input = screen.getByLabelText('Number');
  expect(input).toHaveDisplayValue('1,500');
  expect(held()).toEqual({ data: '1500', interacted: false });

  await userEvent.type(input, '0x');
  expect(input).toHaveDisplayValue('15,000');
  expect(held()).toEqual({ data: '15000', interacted: true });

  await act(() => store.dispatch(getValueChangeAction('number')));
  expect(input).toHaveDisplayValue('');
});

test('a masked number starts from what the host gives for it', async () => {
  const { held } = await renderInForm(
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
});
