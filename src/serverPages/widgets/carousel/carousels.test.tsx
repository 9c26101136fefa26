/*
 * Checks the rules that choose and time a carousel as plain functions first, and then the rendered
 * `CarouselWidget`. The action handler and the sharing hook are replaced by mocks, so a press
 * shows up as a recorded call and nothing really runs. The rendered tests find the page in front
 * by its role and label, the way a screen reader does. Tests that depend on time switch to fake
 * timers themselves and move the clock inside `act`, so that the state changes are drawn before
 * the next check.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import type { Action } from '@/network/wire/action';
import type { CarouselItem, CarouselWidgetData } from '@/network/wire/carousel';
import { pictureShape, pictureSize } from '../pictureSizes';
import { concatImageUrl, presentationOf, stepTime, type Presentation } from './carouselRules';
import { CarouselWidget } from './CarouselWidget';

/**
 * Jest moves `jest.mock` calls above the imports and lets their factories use outer variables only
 * if the names start with `mock`, so the prefix has to stay.
 */
const mockHandler = jest.fn(async () => undefined);
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({ handler: mockHandler, isCalling: () => false }),
}));
const mockShare = jest.fn();
jest.mock('@/serverPages/sharing/useShareView', () => ({
  useShareView: () => ({ startSharing: mockShare }),
}));

// The rows pin down the order of the table in `presentationOf`. STACK with VIDEO_SNAP gives FILMS
// because the VIDEO_SNAP row stands above the STACK row, while MULTIPLE stands above both and
// wins. A behaviour that the table doesn't list leaves the choice to the scroll type.
test.each<[string | undefined, string | undefined, Presentation]>([
  ['GLIDE_DECK', 'VIDEO_SNAP', 'PARALLAX'],
  ['MULTIPLE', 'VIDEO_SNAP', 'MULTIPLE'],
  ['STACK', 'VIDEO_SNAP', 'FILMS'],
  ['STACK', 'SNAP', 'STACK'],
  ['MULTI_BANNER', 'SNAP', 'BANNERS'],
  ['ANIMATED_GLIDE_DECK', 'SNAP', 'LEFT_ALIGNED'],
  ['ANIMATED_GLIDE_DECK', 'AUTO', 'PLAIN'],
  ['DYNAMIC_SNAP', undefined, 'PLAIN'],
  [undefined, undefined, 'PLAIN'],
])(
  'a carousel with the behaviour %s and the scroll type %s is drawn as %s',
  (carouselBehaviour, carouselScrollType, presentation) => {
    expect(presentationOf({ carouselBehaviour, carouselScrollType })).toBe(presentation);
  },
);

// A ratio that is no positive number gives way to the sides, 300 / 100 = 3. With only a height of
// 300 the expected shape is 0.2, far above 1 / 300, so an extreme picture can't become endlessly
// tall.
test.each([
  [{ aspectRatio: '1.5', width: 300, height: 100 }, 1.5],
  [{ aspectRatio: 'wide', width: 300, height: 100 }, 3],
  [{ aspectRatio: 0, width: 300, height: 100 }, 3],
  [{ width: 300 }, 300],
  [{ height: 300 }, 0.2],
  [{}, 1],
])('a picture with %j has the aspect ratio %d', (image, shape) => {
  expect(pictureShape(image)).toBe(shape);
});

// Missing and negative wishes give the usual 3000. A wish of 1 is raised to 500, and 1e300 is cut
// to the longest delay that a timer can take.
test.each([
  [undefined, 3000],
  [-5, 3000],
  [1, 500],
  [4000, 4000],
  [1e300, 2 ** 31 - 1],
])('if the server asks for a step every %p ms, there is one every %d ms', (wanted, time) => {
  expect(stepTime(wanted, 3000)).toBe(time);
});

// Scaling keeps the shape: 720 by 150 in a place of 360 is halved to 360 by 75. Without any size
// the picture becomes a square as wide as its place.
test('a picture that is wider than its place is scaled down', () => {
  expect(pictureSize({ width: 300, height: 150 }, 360)).toEqual({ width: 300, height: 150 });
  expect(pictureSize({ width: 720, height: 150 }, 360)).toEqual({ width: 360, height: 75 });
  expect(pictureSize({}, 360)).toEqual({ width: 360, height: 360 });
});

const item = (source: string, action?: Action): CarouselItem => ({
  value: { primaryImage: { source, width: 300, height: 150 } },
  action,
});
const pay: Action = { type: 'PAY' };
const shareContext = { text: { text: 'Look' } };
const share: Action = { type: 'CLIENT_SHARE', params: { dataAction: { shareContext } } };

// Only the part after the last slash counts, so a new host or folder alone would not send the
// carousel back to its first page. An item without a picture adds nothing.
test('the pictures of a carousel are identified by their file names', () => {
  expect(concatImageUrl([item('https://a.example/x/one.png'), item('two.png'), {}])).toBe(
    'one.pngtwo.png',
  );
});

const carousel = (renderableComponents: CarouselItem[], kind: CarouselWidgetData = {}) => (
  <GestureHandlerRootView>
    <CarouselWidget widgetData={{ ...kind, renderableComponents }} />
  </GestureHandlerRootView>
);
/** The label of the page in front, which is the only button that screen readers find. */
const inFront = () => screen.getByRole('button').props.accessibilityLabel;

// The two numbers are the expected calls of the action handler and of the sharing mock. Banners
// pass no `shareType` to their pictures, which is why the same share action ends up in the handler
// there.
test.each<[string, CarouselWidgetData, Action, number, number]>([
  ['a tap runs the action of a picture', {}, pay, 1, 0],
  ['a tap shares what the action contains', {}, share, 0, 1],
  ['without anything to share, the action runs', {}, { type: 'CLIENT_SHARE' }, 1, 0],
  ['a left-aligned carousel can share, too', { carouselScrollType: 'SNAP' }, share, 0, 1],
  ['a banner leaves sharing to its action', { carouselBehaviour: 'MULTI_BANNER' }, share, 1, 0],
])('%s', async (_, kind, action, runs, shares) => {
  // The mocks are shared by all rows, so without clearing them the counts would add up from row to
  // row.
  mockHandler.mockClear();
  mockShare.mockClear();
  await render(carousel([item('a.png', action)], kind));
  await userEvent.press(screen.getByRole('button'));
  expect(mockHandler).toHaveBeenCalledTimes(runs);
  // For 0 shares this is an empty list, and for 1 it is a single call with just the
  // `shareContext`, so one check covers both the count and the argument.
  expect(mockShare.mock.calls).toEqual(Array(shares).fill([shareContext]));
});

test('a carousel steps by itself, can be turned by a screen reader, and starts again with new pictures', async () => {
  jest.useFakeTimers();
  const auto = { carouselScrollType: 'AUTO' };
  await render(carousel([item('a.png', pay), item('b.png', pay), item('c.png', pay)], auto));
  expect(inFront()).toBe('1 of 3');
  await act(() => jest.advanceTimersByTimeAsync(3100));
  expect(inFront()).toBe('2 of 3');
  await act(() =>
    screen.getByRole('button').props.onAccessibilityAction({
      nativeEvent: { actionName: 'increment' },
    }),
  );
  expect(inFront()).toBe('3 of 3');
  // The picture c.png was in front and is still among the items, yet the carousel goes back to
  // page 1, because the joined file names have changed.
  await screen.rerender(carousel([item('d.png', pay), item('c.png', pay)], auto));
  expect(inFront()).toBe('1 of 2');
});

// The item in the middle has no picture and therefore no button. Its page must still be found as
// an image named "2 of 3" and accept the same action, or a screen reader would be stuck there.
test.each<CarouselWidgetData>([
  {},
  { carouselScrollType: 'SNAP' },
  { carouselScrollType: 'VIDEO_SNAP' },
  { carouselBehaviour: 'GLIDE_DECK' },
])('screen readers get past an empty page in a carousel with %j', async (kind) => {
  await render(carousel([item('a.png', pay), {}, item('b.png', pay)], kind));
  for (const [role, name] of [['button'], ['img', '2 of 3'], ['button']] as const) {
    const { onAccessibilityAction } = screen.getByRole(role, { name }).props;
    await act(() => onAccessibilityAction({ nativeEvent: { actionName: 'increment' } }));
  }
});

// The server's data isn't bound to the declared type, so the cast lets values through that are no
// list or contain null.
test.each([undefined, [], 'none', [null]])(
  'a carousel with the items %j draws nothing',
  async (renderableComponents) => {
    await render(<CarouselWidget widgetData={{ renderableComponents } as CarouselWidgetData} />);
    expect(screen.toJSON()).toBeNull();
  },
);

// The items are the same before and after, so the return to the first banner comes from the
// dropped scroll type and not from new file names.
test('a carousel that no longer steps by itself shows the first banner', async () => {
  jest.useFakeTimers();
  const items = ['a', 'b'].map((name) => ({
    value: {
      primaryImage: { source: `${name}.png`, width: 300, height: 150 },
      bannerImage: { source: `banner ${name}`, height: 72 },
    },
  }));
  const banner = () => /banner \w/.exec(JSON.stringify(screen.toJSON()))?.[0];
  await render(carousel(items, { carouselScrollType: 'AUTO' }));
  await act(() => jest.advanceTimersByTimeAsync(4000));
  expect(banner()).toBe('banner b');
  await screen.rerender(carousel(items));
  expect(banner()).toBe('banner a');
});
