import { render, screen, userEvent } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import type { Action } from '@/network/wire/action';
import type { ButtonValue } from '@/network/wire/value';
import { drawnViews } from '@/testing/drawnViews';
import { ButtonListWidget } from './ButtonListWidget';
import { CardSummaryList } from './CardSummaryList';
import { DialogWidget } from './DialogWidget';
import { Header } from './Header';
import { PageTitleWidget, RichTextTitleWidget } from './TitleWidgets';

const mockHandler = jest.fn();
let mockIsLoading = false;
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({
    handler: mockHandler,
    actionState: { isLoading: mockIsLoading },
    isCalling: () => mockIsLoading,
  }),
}));

beforeEach(() => {
  mockHandler.mockClear();
  mockIsLoading = false;
});

const action: Action = { type: 'PAY', params: { amount: 5 } };
const press = (text: string) => userEvent.press(screen.getByText(text));

describe('a header', () => {
  const titleValue = { text: 'Accounts', style: { color: 'blue' } };

  test.each([
    ['in the caller’s colour', {}, undefined, 'red'],
    ['in one line beside a tag', { tagValue: { richText: { text: 'New' } } }, 1, 'red'],
    ['in the server’s colour if the caller has none', {}, undefined, 'blue'],
  ])('draws its title %s', async (_, rest, lines, color) => {
    const titleStyle = color === 'red' && { color };
    await render(<Header value={{ titleValue, ...rest }} titleStyle={titleStyle} />);
    const [title] = drawnViews('Text');
    expect(title?.numberOfLines).toBe(lines);
    expect(title?.style.color).toBe(color);
  });

  test('can only be pressed if it is collapsible, and ignores presses on its buttons', async () => {
    const onPress = jest.fn();
    const buttons = {
      subTitleValue: {
        text: 'asha@upi',
        actionButtons: [{ value: { title: 'Change' }, action: { type: 'CHANGE' } }],
      },
      actionButton: { value: { title: 'Add' }, action },
    };
    const value = { titleValue, ...buttons, collapsible: true };
    const { rerender } = await render(<Header value={value} onPress={onPress} />);
    await press('Change');
    await press('Add');
    expect(mockHandler.mock.calls).toEqual([[{ type: 'CHANGE' }], [action]]);
    expect(onPress).not.toHaveBeenCalled();

    await press('Accounts');
    expect(onPress).toHaveBeenCalledTimes(1);
    await rerender(<Header value={{ ...value, collapsible: false }} onPress={onPress} />);
    await press('Accounts');
    expect(onPress).toHaveBeenCalledTimes(1);
  });
});

test('a tap on a page title runs its action', async () => {
  const value = { titleValue: { text: 'Accounts' } };
  await render(<PageTitleWidget widgetData={{ pageTitle: { value, action } }} />);
  await press('Accounts');
  expect(mockHandler).toHaveBeenCalledWith(action);
  await render(<PageTitleWidget widgetData={{ pageTitle: { action } }} />);
  expect(screen.toJSON()).toBeNull();
});

describe('a list of buttons', () => {
  const share: Action = { type: 'CLIENT_SHARE', params: { dataAction: { shareContext: {} } } };
  const list = (...buttons: [ButtonValue, Action?][]) => ({
    buttonList: buttons.map(([value, run]) => ({ value, action: run })),
  });

  test('runs the action, and passes its parameters as options too', async () => {
    await render(<ButtonListWidget widgetData={list([{ title: 'Pay' }, action])} />);
    await press('Pay');
    expect(mockHandler).toHaveBeenCalledWith(action, action.params);
  });

  test('shows a running action only if it has a single button', async () => {
    mockIsLoading = true;
    const { rerender } = await render(<ButtonListWidget widgetData={list([{ title: 'Pay' }])} />);
    expect(screen.getByRole('button')).toBeBusy();
    await rerender(<ButtonListWidget widgetData={list([{ title: 'Pay' }], [{}])} />);
    expect(screen.getAllByRole('button')[0]).not.toBeBusy();
  });

  test('stretches a button in a row if its style says so and it shares no picture', async () => {
    const wide = { title: 'Wide', style: { flex: 1 } };
    const buttons = list([wide], [wide, share], [{ title: 'Natural' }]);
    await render(<ButtonListWidget widgetData={buttons} />);
    const places = screen.root?.children.map((place) =>
      typeof place === 'string' ? place : StyleSheet.flatten(place.props.style)?.flex,
    );
    expect(places).toEqual([1, undefined, undefined]);
  });

  test.each([undefined, [], 'none', [null]])('draws no button for %j', async (buttonList) => {
    await render(<ButtonListWidget widgetData={{ buttonList } as object} />);
    expect(screen.queryAllByRole('button')).toHaveLength(0);
  });
});

test('a list of cards that failed shows only its title, and an empty list shows nothing', async () => {
  const failCard = { value: { title: { text: 'No offers' } } };
  const renderableComponents = [
    { value: { type: 'PrimitiveCard', title: { value: { text: 'A' } } } },
  ];
  const { rerender } = await render(
    <CardSummaryList widgetData={{ failCard, renderableComponents }} />,
  );
  expect(drawnViews('Text')).toHaveLength(1);
  expect(screen.getByText('No offers')).toBeOnTheScreen();
  await rerender(<CardSummaryList widgetData={{ renderableComponents: [] }} />);
  expect(screen.toJSON()).toBeNull();
});

test('a dialog with nothing but a title shows that title', async () => {
  await render(<DialogWidget widgetData={{ title: { text: 'Linked' } }} />);
  expect(drawnViews('Text')).toHaveLength(1);
  expect(screen.getByText('Linked')).toBeOnTheScreen();
});

test.each([
  ['PORTRAIT', 'column'],
  ['GRID', 'row'],
  [undefined, 'row'],
])('texts with the orientation %p are laid out in a %s', async (orientation, flexDirection) => {
  const renderableComponents = [{ value: { text: 'Rent' }, action }, { value: { text: 'Food' } }];
  await render(<RichTextTitleWidget widgetData={{ orientation, renderableComponents }} />);
  expect(drawnViews('View')[0]?.style).toMatchObject({ flexDirection });
  await press('Food');
  await press('Rent');
  expect(mockHandler.mock.calls).toEqual([[action]]);
});
