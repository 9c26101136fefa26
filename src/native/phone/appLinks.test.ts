import { loadAs } from '@/testing/phoneVariants';

/**
 * The link with which Android has created the activity, and the newest link that the process has
 * received.
 */
let mockFirst: string | null;
let mockNewest: string | null;
jest.mock('expo-linking', () => ({ getLinkingURL: () => mockNewest }));

const BUNDLER = 'kavora://?__expo_url=http%3A%2F%2F192.168.1.5%3A8081';

/** Loads the module as in a process that has just started. */
const load = (system: 'android' | 'ios') =>
  loadAs(system, () => {
    const { Linking } = jest.requireActual<typeof import('react-native')>('react-native');
    jest.spyOn(Linking, 'getInitialURL').mockImplementation(async () => mockFirst);
    return (require('./appLinks') as typeof import('./appLinks')).appLinks;
  });

test.each([
  ['android', 'its icon', null, null, null],
  ['android', 'a link', 'upi://pay?pa=old', 'upi://pay?pa=old', 'upi://pay?pa=old'],
  [
    'android',
    'a link after an old one',
    'upi://pay?pa=old',
    'upi://pay?pa=new',
    'upi://pay?pa=new',
  ],
  ['android', 'a link after its icon', null, 'upi://pay?pa=new', 'upi://pay?pa=new'],
  ['ios', 'a link', 'upi://pay?pa=old', null, 'upi://pay?pa=old'],
  ['android', 'the command line of Expo', BUNDLER, BUNDLER, null],
  ['ios', 'the command line of Expo', BUNDLER, null, null],
] as const)(
  'on %s, an app that was started by %s gets no link except the one that the user has opened',
  async (system, _, first, newest, url) => {
    mockFirst = first;
    mockNewest = newest;
    expect(await load(system).getInitialURL()).toBe(url);
  },
);

test('a link that the running app has received is not returned to the next launch', async () => {
  mockFirst = null;
  mockNewest = null;
  const links = load('android');
  await links.getInitialURL();
  mockNewest = 'upi://pay?pa=taken';
  expect(await links.getInitialURL()).toBeNull();
});
