import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { StyleSheet, Text } from 'react-native';
import { FlatDropDownOption, RadioButtonCard } from '@/designsystem/options/options';
import {
  RichHorizontalRadioButtonCard,
  RichVerticalRadioButtonCard,
} from '@/designsystem/options/RichRadioButtonCards';
import type { RichCard } from '@/network/wire/card';
import type { DropdownFieldValue } from '@/network/wire/form';
import { CardFactoryProvider } from '../cardFactory';
import { createFormStore, FormsContext, type FormStore } from '../FormsContext';
import { getFieldsAction, getInitialFormState, getValueChangeAction } from '../FormState';
import { ActionField } from './ActionField';
import { CheckboxField } from './CheckboxField';
import { DropdownField } from './DropdownField';
import { DropDownOptionCard, optionCell, RichDropDownOption } from './optionCells';

/**
 * The ids are the titles in lower case, such as { id: 'a', title: 'A' }. Tests tap by title and
 * expect ids in the reports.
 */
const options = ['A', 'B', 'C'].map((title) => ({ id: title.toLowerCase(), title }));
const [a, b] = options;

describe('a choice field', () => {
  // Each row names the field's properties, the titles to tap in order, and the reported values in
  // order. There is one more report than there are effective taps, because the field reports its
  // initial choice on mounting.
  type Taps = [string, DropdownFieldValue, taps: string[], reports: unknown[]];
  // In the row with checkboxes, the choice starts as ['b']. Tapping A appends it, tapping B
  // removes it and leaves ['a'], and tapping A again leaves an empty list. With radio buttons, the
  // second tap on B gives the same id, so it adds no report.
  test.each<Taps>([
    [
      'with radio buttons reports one choice, which cannot be taken back',
      { inputType: 'RADIO' },
      ['B', 'B'],
      ['', 'b'],
    ],
    ['without an input type reports one choice', { selectedOption: a }, ['B'], ['a', 'b']],
    [
      'with cards reports the preselected one',
      { inputType: 'DROPDOWN_OPTION', selectedOption: b },
      [],
      ['b'],
    ],
    [
      'with checkboxes reports several choices in the order of their ticks',
      { inputType: 'CHECKBOX', selectedOption: [b!] },
      ['A', 'B', 'A'],
      [['b'], ['b', 'a'], ['a'], []],
    ],
    [
      'of an unknown input type reports no choice',
      { inputType: 'DIAL' as never, selectedOption: a },
      ['B'],
      [''],
    ],
    ['does not report a disabled option', { options: [{ ...a, disabled: true }] }, ['A'], ['']],
  ])('%s', async (_, field, taps, reports) => {
    const onChange = jest.fn();
    // `options` comes before the row's own properties, so a row can replace the list, as the one
    // with the disabled option does.
    await render(<DropdownField field={{ options, ...field }} onChange={onChange} />);
    // Each press is awaited, so the next one acts on the choice that the previous one left.
    for (const title of taps) {
      await fireEvent.press(screen.getByText(title));
    }
    // Only the first argument is compared here. The next check covers the flag, which is false for
    // the report that no tap caused.
    expect(onChange.mock.calls.map(([value]) => value)).toEqual(reports);
    expect(onChange.mock.calls[0]).toEqual([reports[0], false]);
  });

  test('reports nothing while the form is being sent, and keeps its list open', async () => {
    const onChange = jest.fn();
    const field = { options, displayType: 'DROPDOWN', label: 'Bank' } as const;
    await render(<DropdownField field={field} onChange={onChange} isLoading />);
    await fireEvent.press(screen.getByRole('button', { name: 'Bank' }));
    await fireEvent.press(screen.getByText('B'));
    // The single call is the report on mounting; the tap on B added none.
    expect(onChange).toHaveBeenCalledTimes(1);
    expect(screen.getByRole('button', { name: 'Bank' })).toBeExpanded();
  });
});

/**
 * Wires the field to a store in both directions: changes are dispatched to it, and the context
 * supplies its value to the view. Calling this again with the same store keeps the form's state
 * while the field's record changes.
 */
function inForm(store: FormStore, field: DropdownFieldValue) {
  const form = { store, initFormData: {}, totalFields: ['bank'] };
  return (
    <FormsContext value={form}>
      <DropdownField
        field={field}
        onChange={(value, interacted) =>
          store.dispatch(getValueChangeAction('bank', value, interacted))
        }
      />
    </FormsContext>
  );
}

test('a closed dropdown shows the form’s value, and is empty when the chosen option is gone', async () => {
  const field: DropdownFieldValue = {
    formFieldType: 'DROPDOWN',
    name: 'bank',
    label: 'Bank',
    displayType: 'DROPDOWN',
    options,
    selectedOption: a,
  };
  const store = createFormStore(getInitialFormState([field]));
  const { rerender } = await render(inForm(store, field));
  // The name of the button is the label followed by the chosen title, so finding it also proves
  // that the preselected option is shown.
  await fireEvent.press(screen.getByRole('button', { name: 'Bank, A' }));
  await fireEvent.press(screen.getByText('B'));
  // Choosing an option closes the list, and the name of the box changes with the store's value.
  expect(screen.getByRole('button', { name: 'Bank, B' })).toBeCollapsed();
  expect(store.getState().fieldValueMap.get('bank')?.data).toBe('b');

  // This record has neither option 'b', which is chosen at this point, nor a preselected option.
  const refreshed = { ...field, options: [a!], selectedOption: undefined };
  // The store is updated first and the view is then given the same record, so both agree on the
  // remaining options.
  await act(() => store.dispatch(getFieldsAction([refreshed])));
  await rerender(inForm(store, refreshed));
  expect(screen.getByRole('button', { name: 'Bank' })).toBeOnTheScreen();
  // The entry has to be gone from the store, not merely hidden in the box; otherwise the form
  // would still hold 'b'.
  expect(store.getState().fieldValueMap.has('bank')).toBe(false);
});

// The first two rows show that in a dropdown a known input type outranks the RICH view type; the
// next two leave the input type out, so the view type decides. Outside of a dropdown, RICH depends
// on the number of columns: 1 gives the vertical card, and a missing number gives the horizontal
// one.
test.each<[DropdownFieldValue, columns: number | undefined, cell: unknown]>([
  [{ displayType: 'DROPDOWN', inputType: 'FLAT_INPUT', viewType: 'RICH' }, 1, FlatDropDownOption],
  [{ displayType: 'DROPDOWN', inputType: 'CHECKBOX', viewType: 'RICH' }, 1, RadioButtonCard],
  [{ displayType: 'DROPDOWN', viewType: 'RICH' }, 1, RichDropDownOption],
  [{ displayType: 'DROPDOWN', viewType: 'FLAT_INPUT' }, 1, RadioButtonCard],
  [
    { displayType: 'INLINE', inputType: 'CHECKBOX', viewType: 'RICH' },
    1,
    RichVerticalRadioButtonCard,
  ],
  [{ inputType: 'RADIO', viewType: 'RICH' }, undefined, RichHorizontalRadioButtonCard],
  [{ displayType: 'BUTTON_LIST', inputType: 'FLAT_INPUT' }, 2, RadioButtonCard],
])(
  'a field with %j and the number of columns %s has its own view for options',
  (look, columns, cell) => {
    // Compares the component itself, so nothing has to be rendered.
    expect(optionCell(look, columns)).toBe(cell);
  },
);

test('a press on a card chooses its option only if the option allows it', async () => {
  const onSelect = jest.fn();
  // The given state is spread last, so each rerender changes only the properties under test.
  const card = (state: object) => (
    <CardFactoryProvider factory={({ title }) => <Text>{title?.value?.text}</Text>}>
      <DropDownOptionCard id="a" option={a!} onSelect={onSelect} {...state} />
    </CardFactoryProvider>
  );
  const { rerender } = await render(card({}));
  await fireEvent.press(screen.getByText('A'));
  await rerender(card({ fullWidthPress: true, disabled: true }));
  await fireEvent.press(screen.getByText('A'));
  // Covers both presses so far: one on a card without `fullWidthPress`, and one on a card that has
  // it but is disabled. The single call expected at the end therefore belongs to the third press.
  expect(onSelect).not.toHaveBeenCalled();
  await rerender(card({ fullWidthPress: true }));
  await fireEvent.press(screen.getByText('A'));
  expect(onSelect.mock.calls).toEqual([['a']]);
});

test('a text beside a checkbox runs its own action and does not tick the box', async () => {
  const onChange = jest.fn();
  const onClick = jest.fn();
  const action = { type: 'OPEN', url: '/terms' };
  // No form surrounds this field, so it starts ticked from its default and then keeps its own
  // state.
  const field = {
    name: 'terms',
    defaultValue: true,
    actionText: { value: { text: 'I agree to' } },
    multipleActionText: [{ value: { text: 'the terms' }, action }],
  };
  await render(<CheckboxField field={field} onChange={onChange} onClick={onClick} />);
  await fireEvent.press(screen.getByText('the terms'));
  expect(onClick.mock.calls).toEqual([[action]]);
  expect(screen.getByRole('checkbox', { name: 'I agree to' })).toBeChecked();
  await fireEvent.press(screen.getByText('I agree to'));
  await fireEvent.press(screen.getByText('I agree to'));
  // The two taps on the label report false and then true. The earlier press on the other text
  // appears nowhere in this list.
  expect(onChange.mock.calls).toEqual([[false], [true]]);
});

describe('an action field', () => {
  const link = { type: 'LINK' };
  const banner = { type: 'BANNER' };
  const picture = { source: 'https://pictures.example/a.png', width: 300, height: 100 };

  test('is drawn as a card that runs its main action, with a slim button at the end', async () => {
    const onClick = jest.fn();
    const factory = jest.fn((card: RichCard) => <Text>{card.title?.value?.text}</Text>);
    // The picture and the button carry different actions, so the test can tell which one a press
    // on the card runs: it expects the button's. The padding of 9 is there to be replaced by 0 in
    // the card.
    const field = {
      title: { text: 'Link an account' },
      renderableImage: { value: picture, action: banner },
      next: { value: { title: 'Go', style: { padding: 9, width: 80 } }, action: link },
    };
    await render(
      <CardFactoryProvider factory={factory}>
        <ActionField field={field} onClick={onClick} />
      </CardFactoryProvider>,
    );
    await fireEvent.press(screen.getByText('Link an account'));
    expect(onClick.mock.calls).toEqual([[link]]);
    // Matches only the listed properties, so the card may carry others.
    expect(factory.mock.lastCall?.[0]).toMatchObject({
      icon: picture,
      next: { value: { title: 'Go', style: { padding: 0 } }, action: link },
    });
  });

  test('is drawn as a picture as wide as the form', async () => {
    const onClick = jest.fn();
    const value = { ...picture, alternateText: 'Turn on UPI Lite' };
    const field = { viewType: 'ImageValue', renderableImage: { value, action: banner } };
    await render(<ActionField field={field} onClick={onClick} />);
    const area = screen.getByRole('button', { name: 'Turn on UPI Lite' });
    // The test renderer does no layout, so the measured width has to be sent by hand.
    await fireEvent(area, 'layout', { nativeEvent: { layout: { width: 330, height: 0 } } });
    // A style may be a nested array; flattening it gives the values that take effect.
    const { width, height } = StyleSheet.flatten(
      within(area).getByLabelText('Turn on UPI Lite').props.style,
    );
    // The picture is 300 by 100, so at a width of 330 its height is 330 * 100 / 300 = 110.
    expect([width, height]).toEqual([330, 110]);
    await fireEvent.press(area);
    expect(onClick.mock.calls).toEqual([[banner]]);
  });
});
