import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState, type ComponentProps } from 'react';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { drawnViews } from '@/testing/drawnViews';
import { AvatarComponentResolver } from './AvatarView';
import { BankAccountCardView } from './BankAccountCardView';
import { TimerCountdown } from './CardBody';
import { PrimitiveCardView } from './PrimitiveCardView';
import { RichActionCardView } from './RichActionCardView';
import { RichCardView } from './RichCardView';
import { ValueMapper } from './ValueMapper';

const mockHandler = jest.fn();
const mockUseActionHandler = jest.fn(() => {
  const [isLoading, setLoading] = useState(false);
  return {
    handler: async (action: { type: string }) => {
      mockHandler(action);
      setLoading(action.type === 'CALL');
    },
    actionState: { isLoading },
    isCalling: () => isLoading,
    clientActionLoading: false,
    didCLActionFail: false,
    setDidCLActionFail: () => undefined,
  };
});
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => mockUseActionHandler(),
}));

const text = (content: string) => ({ value: { text: content } });
const call = { type: 'CALL' };

beforeEach(() => jest.clearAllMocks());

test('a card without actions creates no action handler', async () => {
  await render(
    <PrimitiveCardView
      title={text('Rent')}
      description={text('Due')}
      avatar={{}}
      body={[{ title: { text: 'Today' } }]}
    />,
  );
  expect(mockUseActionHandler).not.toHaveBeenCalled();
});

function CardOnScreen({ focus }: { focus: (seen: () => void) => void }) {
  const navigation = {
    isFocused: () => true,
    addListener: (_: string, seen: () => void) => focus(seen),
  } as unknown as ComponentProps<typeof NavigationContext>['value'];
  return (
    <NavigationContext value={navigation}>
      <PrimitiveCardView
        title={text('Savings')}
        description={{ ...text('Balance'), action: call }}
      />
    </NavigationContext>
  );
}

test('a loader replaces a tapped description until the screen comes back into focus', async () => {
  let focus = () => {};
  await render(
    <CardOnScreen
      focus={(seen) => {
        focus = seen;
      }}
    />,
  );
  await fireEvent.press(screen.getByText('Balance'));
  expect(mockHandler).toHaveBeenCalledWith(call);
  expect(screen.queryByText('Balance')).toBeNull();
  await act(async () => focus());
  expect(screen.getByText('Balance')).toBeOnTheScreen();
});

test('a loader replaces the link of a bank account and the rows below the link', async () => {
  await render(
    <BankAccountCardView
      type=""
      title={text('Savings')}
      description={{ ...text('Balance'), action: call }}
      body={[{ title: { text: 'IFSC' } }]}
      tagValue={{ richText: { text: 'Neither text nor picture' } }}
    />,
  );
  const shown = () => drawnViews('Text').map(({ children }) => children);
  expect(shown()).toEqual(['Savings', 'Balance', 'IFSC']);
  await fireEvent.press(screen.getByText('Balance'));
  expect(mockHandler.mock.calls).toEqual([[call]]);
  expect(shown()).toEqual(['Savings']);
});

test('only the height of a card with a background picture is scaled to the window', async () => {
  const style = { height: '120', padding: 8 };
  const backgroundImage = { source: 'https://pictures.example/a.png', height: 78 };
  await render(
    <>
      <PrimitiveCardView style={style} />
      <PrimitiveCardView style={style} backgroundImage={backgroundImage} />
    </>,
  );
  const heights = drawnViews('View').flatMap(({ style: { height } }) => height ?? []);
  expect(heights).toEqual([120, tesselDimension.normalizeVertical(78)]);
});

test('the buttons of a card run their actions, or pass them to the caller', async () => {
  const button = (title: string, type: string) => ({ value: { title }, action: { type } });
  const onActionButtonClicked = jest.fn();
  await render(
    <RichCardView
      next={button('Next', 'CALL')}
      actionButtons={[button('Decline', 'CALL'), { value: { title: 'Nothing' } }]}
      onActionButtonClicked={onActionButtonClicked}
    />,
  );
  await fireEvent.press(screen.getByText('Decline'));
  await fireEvent.press(screen.getByText('Nothing'));
  expect(onActionButtonClicked.mock.calls).toEqual([[call]]);
  expect(mockHandler).not.toHaveBeenCalled();
  await fireEvent.press(screen.getByText('Next'));
  expect(mockHandler.mock.calls).toEqual([[call]]);
  // The loader has replaced the button.
  expect(screen.queryByText('Next')).toBeNull();
});

describe('a card with buttons below it', () => {
  const buttons = [{ value: { title: 'Yes' }, action: { type: 'YES' } }, {}];

  test.each([
    ['has no box for the buttons if their list is missing', { buttons: undefined }, undefined],
    ['has a box for the buttons even if their list is empty', { buttons: [] }, 'row'],
    ['shows the buttons in a row by default', { buttons }, 'row'],
    [
      'shows the buttons in a column if the server asks for it',
      { buttons, buttonListOrientationType: 'PORTRAIT' },
      'column',
    ],
  ])('%s', async (_, card, direction) => {
    await render(<RichActionCardView {...card} buttonContainerStyle={{ marginBottom: 3 }} />);
    const box = drawnViews('View').find(({ style }) => style.marginBottom === 3);
    expect(box?.style.flexDirection).toBe(direction);
    expect(screen.queryAllByRole('button')).toHaveLength(card.buttons?.length ? 1 : 0);
  });

  test('shows a spinner in place of its footer while the action of the footer runs', async () => {
    const footerCTA = { value: { title: { text: 'Learn more' } }, action: call };
    await render(<RichActionCardView buttons={buttons} footerCTA={footerCTA} />);
    const link = screen.getAllByRole('button').at(-1)!;
    await fireEvent.press(link);
    await fireEvent.press(link);
    expect(mockHandler.mock.calls).toEqual([[call]]);
    expect(screen.queryByText('Learn more')).toBeNull();
    expect(screen.getByText('Yes')).toBeOnTheScreen();
  });
});

test.each<[string, object]>([
  ['an empty entry in its list of buttons', { viewType: 'RICH_ACTION_CARD', buttons: [null] }],
  ['a text in place of its list of buttons', { viewType: 'RICH_ACTION_CARD', buttons: 'none' }],
  ['a number as the name of its avatar', { avatar: { charToShow: 7 } }],
  ['a number as its title beside an avatar', { avatar: {}, title: text(7 as never) }],
  ['a record as the name of its avatar', { renderableAvatar: { value: { charToShow: {} } } }],
  ['a number as alignment', { style: { alignItems: 7 } }],
  ['a list as alignment', { viewType: 'RICH_CARD', style: { alignItems: ['center'] } }],
  [
    'a text in place of the buttons in its title',
    { title: { value: { text: 'Rent', actionButtons: 'none' } } },
  ],
  ['a zero as the icon of its title', { title: { value: { text: 'Rent', icon: 0 } } }],
])('a card with %s still shows its description', async (_, card) => {
  await render(ValueMapper({ type: 'RichCard', description: text('Due'), ...card }) ?? <></>);
  expect(await screen.findByText('Due')).toBeOnTheScreen();
});

test('the status of a card has the colour in `textColor`, not the one in its style', async () => {
  const status = (textColor: string) => ({
    value: { text: 'Paid', textColor, style: { color: 'red' } },
  });
  await render(<RichCardView statusText={status('green')} subStatusText={status('blue')} />);
  expect(drawnViews('Text').map(({ style }) => style.color)).toEqual(['green', 'blue']);
});

test('an avatar shows the initial of its name in a box of the requested size', async () => {
  await render(
    <>
      <AvatarComponentResolver value={{ charToShow: 'asha' }} />
      <AvatarComponentResolver value={{ charToShow: '😀 Asha' }} iconSize="SMALL" />
      <AvatarComponentResolver value={{}} />
    </>,
  );
  expect(drawnViews('Text').map(({ children }) => children)).toEqual(['A', '😀']);
  expect(drawnViews('View').map(({ style }) => [style.width, style.borderWidth])).toEqual([
    [40, 2],
    [32, 1],
  ]);
});

test('a countdown disappears at its end, and returns with a new end time', async () => {
  jest.useFakeTimers();
  const endingIn = (time: number) => (
    <TimerCountdown
      prefix={{ text: 'Ends in' }}
      suffix={{ text: 'left' }}
      endTime={Date.now() + time}
    />
  );
  await render(endingIn(2500));
  expect(drawnViews('Text').map(({ children }) => children)).toEqual(['Ends in', '02 s', 'left']);
  await act(async () => jest.advanceTimersByTime(2000));
  expect(drawnViews('Text')).toEqual([]);
  // When the page is fetched again, the countdown may have a new end time.
  await screen.rerender(endingIn(5500));
  expect(drawnViews('Text')[1]?.children).toBe('05 s');
  jest.useRealTimers();
});
