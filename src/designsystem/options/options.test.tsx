/*
 * Renders option views and checks what screen readers find and which presses get through. The last
 * group runs the same three cases against both views, because both have to treat the two ways of
 * disabling an option alike.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FlatDropDownOption, RadioButtonCard } from './options';

const option = { id: 'savings', title: 'Savings account' };

test('a screen reader reads an option once, even if its picture has the same text', async () => {
  const image = { type: 'ImageValue', source: 'bank.png', alternateText: option.title };
  await render(<RadioButtonCard option={{ ...option, image }} />);
  // The first query proves that the picture has its label. Without it, the second would also pass
  // if no picture were drawn.
  const hidden = { includeHiddenElements: true };
  expect(screen.getByLabelText(option.title, hidden)).toBeTruthy();
  expect(screen.queryByLabelText(option.title)).toBeNull();
});

test('a disabled option can still explain why it is disabled', async () => {
  const actionButton = { value: { buttonViewType: 'TOOLTIP', title: '?' } as const };
  const tagValue = { text: 'Low balance', tooltipText: 'It holds ₹20', actionButton };
  await render(<RadioButtonCard option={{ ...option, disabled: true, tagValue }} />);
  expect(screen.getByText('Low balance')).toBeOnTheScreen();
  // The press goes to the tag's button, which has to work inside a card that is itself disabled.
  await fireEvent.press(screen.getByText('?'));
  expect(screen.getByText('It holds ₹20')).toBeOnTheScreen();
});

describe.each([
  ['RadioButtonCard', RadioButtonCard],
  ['FlatDropDownOption', FlatDropDownOption],
])('%s', (_, Cell) => {
  test.each([
    ['reports its id when it is pressed', {}, option, 1],
    ['ignores presses in a disabled field', { disabled: true }, option, 0],
    ['ignores presses if the server has disabled it', {}, { ...option, disabled: true }, 0],
  ])('%s', async (__, state, shown, presses) => {
    const onToggle = jest.fn();
    await render(<Cell id={option.id} option={shown} selected onToggle={onToggle} {...state} />);
    expect(screen.getByRole('radio')).toBeChecked();
    await fireEvent.press(screen.getByText('Savings account'));
    // One press expects `[['savings']]` and none expects `[]`, so this checks the number of calls
    // and the id together.
    expect(onToggle.mock.calls).toEqual(Array(presses).fill(['savings']));
  });
});
