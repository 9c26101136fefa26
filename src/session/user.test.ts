import AsyncStorage from '@react-native-async-storage/async-storage';
import { createWorld } from '@/testing/wholeApp';
import type { Rule } from '../../backend/control/rules';

const ASHA = '9000000001';
const KABIR = '9000000002';

const world = createWorld();

/** Opens the login page on a phone that nobody has used before. */
async function createVisitor() {
  await world.control.reset();
  await world.start();
  await world.run.phone.reset();
  await AsyncStorage.clear();
  const find = (text: string | RegExp) => world.run.screen.queryAllByText(text).at(-1);
  const texts = () =>
    world.run.screen
      .queryAllByText(/./)
      .map(({ children }) => children.filter((child) => typeof child === 'string').join(''))
      .join(' | ');
  const see = (text: string | RegExp) =>
    world.until(
      () => find(text),
      () => `${text}, with ${texts()} in sight`,
    );
  const tap = async (text: string) => world.run.fireEvent.press(await see(text));
  const press = async (label: string) =>
    world.run.fireEvent.press(world.run.screen.getByRole('button', { name: label }));
  await world.start();
  await see(`Continue as ${ASHA}`);
  return { ...world, run: world.run, find, see, tap, press };
}

/** `pause` is the time between the two taps, in milliseconds. */
test.each([
  ['first', { older: { delay: 500 }, newer: { delay: 2500 } }],
  ['last', { older: { delay: 6000 }, newer: { delay: 500 } }],
  ['first, and the newer answer is lost once', { older: { delay: 500 }, newer: { drop: true } }],
  ['before the second tap', { older: {}, pause: 1000, newer: { delay: 4000 } }],
])(
  'only the newer of two logins counts, even if the older one is answered %s',
  async (_, { older, newer, pause = 0 }: { older: Rule; newer: Rule; pause?: number }) => {
    const { control, run, see, tap, press, find, pass, start } = await createVisitor();
    // This keeps the login page open for a while after its answer has arrived.
    run.phone.delay('RiloUpiHandlerModule', 'isUPILiteSupported', 3000);
    for (const rule of [older, newer]) {
      await control.addRule({ action: 'KVLOGIN__LOGIN', times: 1, ...rule });
    }
    await tap(`Continue as ${KABIR}`);
    await pass(pause);
    await tap(`Continue as ${ASHA}`);
    await see('Hello, Asha');
    await pass(10_000);
    for (const next of [start, () => undefined]) {
      await see('Hello, Asha');
      expect(find(/Kabir/)).toBeUndefined();
      expect(Object.values(await control.phoneOwners())).toEqual([ASHA]);
      await press('Profile');
      await see('Asha Rao');
      await next();
    }
  },
);

test('a user whose tokens are refused can sign in again, even if the login page was refused as well', async () => {
  const { control, see, tap, pass, start } = await createVisitor();
  await tap(`Continue as ${ASHA}`);
  await see('Hello, Asha');
  await pass(5000);
  await control.refuseTokens();
  await control.addRule({ page: '/login', status: 401 });
  await control.clearRequests();
  await tap('History');
  await see('Retry');
  await pass(10_000);
  expect((await control.requests()).length).toBeLessThan(20);

  await control.clearRules();
  await tap('Retry');
  await see(`Continue as ${ASHA}`);
  await start();
  await tap(`Continue as ${ASHA}`);
  await see('Hello, Asha');
});
