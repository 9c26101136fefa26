import { loadAs } from '@/testing/phoneVariants';

/** The link that the screen was made for, and the newest one that the process has got. */
let mockFirst: string | null;
let mockNewest: string | null;
jest.mock('expo-linking', () => ({ getLinkingURL: () => mockNewest }));

const BUNDLER = 'kavora://?__expo_url=http%3A%2F%2F192.168.1.5%3A8081';

/** As a process that has just started. */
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
  '%s: an app that is started by %s opens there',
  async (system, _, first, newest, url) => {
    mockFirst = first;
    mockNewest = newest;
    expect(await load(system).getInitialURL()).toBe(url);
  },
);

test('a link that has come to the running app is not opened again by the next launch', async () => {
  mockFirst = null;
  mockNewest = null;
  const links = load('android');
  await links.getInitialURL();
  mockNewest = 'upi://pay?pa=taken';
  expect(await links.getInitialURL()).toBeNull();
});
