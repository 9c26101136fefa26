import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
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

test('a card that nobody can tap has no handler', async () => {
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

function CardOnScreen({ focus, params }: { focus?: (seen: () => void) => void; params?: object }) {
  const navigation = {
    isFocused: () => true,
    addListener: (_: string, seen: () => void) => focus?.(seen),
  } as unknown as ComponentProps<typeof NavigationContext>['value'];
  return (
    <NavigationContext value={navigation}>
      <NavigationRouteContext value={{ key: 'a', name: 'Page', params }}>
        <PrimitiveCardView
          title={text('Savings')}
          description={{ ...text('Balance'), action: call }}
        />
      </NavigationRouteContext>
    </NavigationContext>
  );
}

test('a loader stands in for the description until the screen is seen again', async () => {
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

test('no loader shows on a route whose PIN screen was left', async () => {
  await render(<CardOnScreen params={{ cancelCLAction: true }} />);
  await fireEvent.press(screen.getByText('Balance'));
  expect(screen.getByText('Balance')).toBeOnTheScreen();
});

test('a loader stands in for the link of a bank account and what is below it', async () => {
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

test('the height of a card counts as sent, unless a picture lies behind it', async () => {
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

test('the buttons of a card run their actions, or hand them to the caller', async () => {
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
  // Its loader has taken its place.
  expect(screen.queryByText('Next')).toBeNull();
});

describe('a card that ends in choices', () => {
  const buttons = [{ value: { title: 'Yes' }, action: { type: 'YES' } }, {}];

  test.each([
    ['none', { buttons: undefined }, undefined],
    ['an empty list', { buttons: [] }, 'row'],
    ['some', { buttons }, 'row'],
    ['some in a column', { buttons, buttonListOrientationType: 'PORTRAIT' }, 'column'],
  ])('buttons: %s', async (_, card, direction) => {
    await render(<RichActionCardView {...card} buttonContainerStyle={{ marginBottom: 3 }} />);
    const box = drawnViews('View').find(({ style }) => style.marginBottom === 3);
    expect(box?.style.flexDirection).toBe(direction);
    expect(screen.queryAllByRole('button')).toHaveLength(card.buttons?.length ? 1 : 0);
  });

  test('a spinner stands in for the footer while its action runs, and takes no further press', async () => {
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
  ['a hole among its buttons', { viewType: 'RICH_ACTION_CARD', buttons: [null] }],
  ['no list of buttons', { viewType: 'RICH_ACTION_CARD', buttons: 'none' }],
  ['a number as the name of its avatar', { avatar: { charToShow: 7 } }],
  ['a number as its title, beside an avatar', { avatar: {}, title: text(7 as never) }],
  ['a record as the name of its avatar', { renderableAvatar: { value: { charToShow: {} } } }],
  ['a number as alignment', { style: { alignItems: 7 } }],
  ['a list as alignment', { viewType: 'RICH_CARD', style: { alignItems: ['center'] } }],
  ['a text as buttons of its title', { title: { value: { text: 'Rent', actionButtons: 'none' } } }],
  ['a zero as icon of its title', { title: { value: { text: 'Rent', icon: 0 } } }],
])('a card with %s shows the rest', async (_, card) => {
  await render(ValueMapper({ type: 'RichCard', description: text('Due'), ...card }) ?? <></>);
  expect(await screen.findByText('Due')).toBeOnTheScreen();
});

test('the states of a card have the colours of their texts, not of their styles', async () => {
  const state = (textColor: string) => ({
    value: { text: 'Paid', textColor, style: { color: 'red' } },
  });
  await render(<RichCardView statusText={state('green')} subStatusText={state('blue')} />);
  expect(drawnViews('Text').map(({ style }) => style.color)).toEqual(['green', 'blue']);
});

test('an avatar shows the first letter of its name, in a box of the size that is asked for', async () => {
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

test('a countdown goes with the texts around it', async () => {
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
  // A fresh page may have a new end.
  await screen.rerender(endingIn(5500));
  expect(drawnViews('Text')[1]?.children).toBe('05 s');
  jest.useRealTimers();
});
