/*
 * Checks the rules for films with plain numbers, and then how `VideoCarousel` steers its players.
 * The video library is replaced by simple objects that note whether they play and let a test send
 * them events. `mockPlayers` holds the latest player for each address, so the tests can see which
 * films have a player at all and which of them run. The clock is fake and the map is emptied
 * before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import type { AppStateName } from '@/native/contracts/appState';
import { phone } from '@/native/simulated/phone';
import type { CarouselItem, FilmItemValue } from '@/network/wire/carousel';
import { EventManager } from '@/platform/analytics/EventManager';
import { ViewTrackerProvider } from '@/serverPages/pages/list/viewTracker';
import { filmShape, filmWidth, newlyReached, type FilmEvent } from './filmRules';
import { VideoCarousel } from './VideoCarousel';

// A film has started at any position above 0, and it counts as watched from exactly 6 seconds on.
// Events that were already told are left out.
test.each<[FilmEvent[], number, FilmEvent[]]>([
  [[], 0, []],
  [[], 0.2, ['VIDEO_STARTED']],
  [['VIDEO_STARTED'], 5.9, []],
  [['VIDEO_STARTED'], 6, ['VIDEO_WATCHED']],
  [['VIDEO_STARTED', 'VIDEO_WATCHED'], 7, []],
])('after the events %j, a film that reaches %d seconds reports %j', (told, seconds, events) => {
  expect(newlyReached(new Set(told), seconds)).toEqual(events);
});

// In a window of 360 a film is 360 - 80 = 280 wide, or 0.9 * 360 = 324 with a share. A share or
// ratio of 0 counts as missing. The poster helps only with both sides, as in 30 / 10 = 3.
test.each<[FilmItemValue, number, number]>([
  [{ aspectRatio: '2' }, 280, 2],
  [{ windowWidthPercentage: 0.9, aspectRatio: 0, thumbnail: { width: 30, height: 10 } }, 324, 3],
  [{ windowWidthPercentage: 0, thumbnail: { width: 30 } }, 280, 16 / 9],
])('a film with %j is %d wide and has the aspect ratio %d', (film, width, shape) => {
  expect([filmWidth(film, 360), filmShape(film)]).toEqual([width, shape]);
});

/** The mocked players by the address of their film. */
const mockPlayers = new Map<string, ReturnType<typeof mockCreatePlayer>>();
const mockCreatePlayer = () => {
  const listeners: Record<string, (event: object) => void> = {};
  return {
    playing: false,
    muted: false,
    currentTime: 0,
    play() {
      this.playing = true;
    },
    pause() {
      this.playing = false;
    },
    // One listener is kept for each event name, so a second one would replace the first.
    addListener: (name: string, listener: (event: object) => void) => {
      listeners[name] = listener;
      return { remove: () => delete listeners[name] };
    },
    // Sends an event as the real player would. `act` lets the carousel draw the result, and an
    // event that nobody listens to is ignored.
    tell: (name: string, event = {}) => act(async () => listeners[name]?.(event)),
  };
};
jest.mock('expo-video', () => {
  const { useState } = jest.requireActual<typeof import('react')>('react');
  return {
    setVideoCacheSizeAsync: async () => undefined,
    VideoView: () => null,
    // The state's initial function runs once per mounted component. Drawing again keeps the
    // player, while a new mount creates another one and overwrites the entry in the map.
    useVideoPlayer: ({ uri }: { uri: string }, setUp: (player: object) => void) =>
      useState(() => {
        const player = mockCreatePlayer();
        setUp(player);
        mockPlayers.set(uri, player);
        return player;
      })[0],
  };
});

beforeEach(() => {
  jest.useFakeTimers();
  mockPlayers.clear();
});

const items: CarouselItem[] = ['a', 'b', 'c'].map((videoSrc) => ({ value: { videoSrc } }));
const wait = (time = 1000) => act(async () => jest.advanceTimersByTime(time));
const films = () =>
  [...mockPlayers].map(([name, { playing }]) => `${name} ${playing ? 'plays' : 'stands'}`);

test('the film in front plays, the next one follows, and one button turns the sound of all films on', async () => {
  const events = jest.spyOn(EventManager, 'triggerGenericClientEvent').mockImplementation();
  await render(<VideoCarousel items={items} />, { wrapper: GestureHandlerRootView });
  await wait();
  // Film c is two places from the front and has no player yet. It gets one as soon as b is in
  // front.
  expect(films()).toEqual(['a plays', 'b stands']);

  const [first, second] = [...mockPlayers.values()];
  await first?.tell('timeUpdate', { currentTime: 0.5 });
  await first?.tell('timeUpdate', { currentTime: 6 });
  await first?.tell('playToEnd');
  await wait();
  expect(films()).toEqual(['a stands', 'b plays', 'c stands']);
  expect(events.mock.calls.map(([{ eventName, params }]) => [eventName, params])).toEqual(
    ['VIDEO_STARTED', 'VIDEO_WATCHED', 'VIDEO_FINISHED'].map((name) => [name, { videoSrc: 'a' }]),
  );

  expect(second?.muted).toBe(true);
  await fireEvent.press(screen.getByRole('button', { name: 'Turn the sound on' }));
  // The button belongs to film b, but the sound must come on for its neighbours too, or the next
  // film would start silent.
  expect([...mockPlayers.values()].some(({ muted }) => muted)).toBe(false);

  // A film that is far from the front has no player, but later it goes on from the same position.
  await second?.tell('playToEnd');
  await wait();
  await mockPlayers.get('c')?.tell('timeUpdate', { currentTime: 3 });
  const turn = async (actionName: string) => {
    const button = screen.getByRole('button');
    await fireEvent(button, 'accessibilityAction', { nativeEvent: { actionName } });
    await wait();
  };
  // Two steps back put a in front, which leaves c two places away and without a player.
  await turn('decrement');
  await turn('decrement');
  // The map still holds the old player of c. Without this line the check below could find that one
  // instead of the new player.
  mockPlayers.delete('c');
  await turn('increment');
  // The event carried the 3 seconds but didn't change `currentTime` of the mock, so the value can
  // only come from the carousel setting it on the new player.
  expect(mockPlayers.get('c')).toMatchObject({ currentTime: 3, playing: false });
});

test('no film plays while the app is in the background, and a player that has failed is replaced', async () => {
  await render(<VideoCarousel items={items} />, { wrapper: GestureHandlerRootView });
  await wait();
  const goTo = (place: AppStateName) =>
    act(async () => phone.modules.AppStateMonitor.change({ place }));
  await goTo('background');
  expect(films()).toEqual(['a stands', 'b stands']);

  const failed = mockPlayers.get('a');
  // The failure happens in the background, where even 5 seconds bring no new player. The
  // replacement waits until the app is active again.
  await failed?.tell('statusChange', { status: 'error' });
  await wait(5000);
  expect(mockPlayers.get('a')).toBe(failed);
  await goTo('active');
  await wait(5000);
  expect(mockPlayers.get('a')).not.toBe(failed);
  expect(films()).toEqual(['a plays', 'b stands']);
});

// The items are those of the first test, where a plays, so the tracker around the carousel makes
// the difference.
test('no film plays in a list that tracks what is visible if the carousel has no `dataId`', async () => {
  await render(<VideoCarousel items={items} />, {
    wrapper: ({ children }) => (
      <GestureHandlerRootView>
        <ViewTrackerProvider>{children}</ViewTrackerProvider>
      </GestureHandlerRootView>
    ),
  });
  await wait();
  expect(films()).toEqual(['a stands', 'b stands']);
});
