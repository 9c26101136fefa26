import type { Page, Route } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import {
  ASHA,
  fetchesOf,
  KABIR,
  openLink,
  openProfile,
  pressBack,
  sees,
  setNetwork,
  signIn,
  tap,
} from './page.ts';
import { nextSession, storedTexts } from './storedTexts.ts';

/** Signs Asha in, and starts the app again by a link. */
async function startByLink(page: Page, link: string) {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  await page.evaluate((opening) => window.phone.modules.AppLinks.change({ opening }), link);
  await page.reload();
}

const userStateCalls = async (control: BackendControl) =>
  (await control.requests()).filter(({ path }) => path === '/1/user/state').length;

test('a user signs in and can open every tab and a bill', async ({ page }) => {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  for (const [tab, title] of [
    ['Card', 'Your cards'],
    ['FD', 'Fixed deposits'],
    ['Rewards', 'Your rewards'],
    ['History', 'Transactions'],
    ['UPI', 'Hello, Asha'],
  ] as const) {
    await tap(page, tab);
    await sees(page, title);
  }
  await tap(page, 'Electricity');
  await sees(page, 'Electricity bill');
  await pressBack(page);
  await sees(page, 'Hello, Asha');
  await pressBack(page);
  await expect(page.getByText(/exit|leave/i).first()).toBeInViewport();
});

test('a restart opens the home tab without asking who the user is, even offline', async ({
  page,
  control,
}) => {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  await control.clearRequests();
  await page.reload();
  await sees(page, 'Hello, Asha');
  await expect.poll(() => fetchesOf(control, '/homepage')).toBe(1);
  expect(await userStateCalls(control)).toBe(0);

  await setNetwork(page, 'offline');
  await page.reload();
  await sees(page, 'Hello, Asha');
});

test('a link opens its page, both at a start and in the running app', async ({ page }) => {
  await startByLink(page, 'kavora://app/demo/one');
  await sees(page, 'Most bills are paid within a few seconds.');
  await openLink(page, 'kavora://app/demo/receipt?id=A7');
  await sees(page, 'Paid to City Power');
});

test('a payment for another app opens its amount page', async ({ page }) => {
  await startByLink(page, 'upi://pay?pa=meera@kavora&am=20');
  await sees(page, 'Pay ₹20');
});

test('the app PIN can be set and changed, and unlocks the app', async ({ page }) => {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  await page.evaluate(() => window.phone.modules.DeviceModule.change({ hasBiometrics: false }));
  await page.reload();
  await enterPin(page, 'Set app password', '1234');
  await enterPin(page, 'Confirm app password', '1234');
  await enterPin(page, 'App password please', '1234');
  await sees(page, 'Hello, Asha');

  await openProfile(page);
  await tap(page, 'Change the app PIN');
  await enterPin(page, 'Enter old app password', '1234');
  await enterPin(page, 'Set new app password', '5678');
  await enterPin(page, 'Confirm app password', '5678');
  await sees(page, 'Change the app PIN');

  await page.reload();
  await enterPin(page, 'App password please', '1234');
  await sees(page, 'Incorrect App PIN');
  await enterPin(page, 'App password please', '5678');
  await sees(page, 'Hello, Asha');
});

test('a payment for another app opens once the app PIN was entered', async ({ page }) => {
  await startWithPin(page, '1234');
  await openLink(page, 'upi://pay?pa=shop@kavora');
  await pressBack(page);
  await tap(page, 'NO');
  await enterPin(page, 'App password please', '1234');
  await sees(page, 'UPI ID: shop@kavora');
});

test('the home page stays hidden while the page that asks for the app PIN fades in', async ({
  page,
}) => {
  await startWithPin(page, '1234');
  await page.addInitScript(() => {
    const look = () => {
      const greeting = document.evaluate('//*[text()="Hello, Asha"]', document).iterateNext();
      if (greeting instanceof Element && greeting.checkVisibility({ opacityProperty: true })) {
        document.documentElement.dataset.wasHomeSeen = 'yes';
      }
      requestAnimationFrame(look);
    };
    look();
  });
  const wasHomeSeen = () => page.evaluate(() => document.documentElement.dataset.wasHomeSeen);
  await page.reload();
  await sees(page, 'App password please');
  expect(await wasHomeSeen()).toBeUndefined();

  await page.evaluate(() => {
    window.phone.modules.AppLinks.change({ opening: 'upi://pay?pa=shop@kavora' });
  });
  await page.reload();
  await page.getByText(/shop@kavora/).waitFor();
  await openLink(page, 'kavora://app/homepage');
  await sees(page, 'App password please');
  expect(await wasHomeSeen()).toBeUndefined();
  await enterPin(page, 'App password please', '1234');
  await sees(page, 'Hello, Asha');
  await expect.poll(wasHomeSeen).toBe('yes');
});

/** Replaces the code that was typed before, and sends it. */
async function verify(page: Page, code: string) {
  await page.getByLabel('Digit 4 of 4').click();
  for (const _ of code) {
    await page.keyboard.press('Backspace');
  }
  await page.keyboard.type(code);
  await tap(page, 'Verify');
}

test('a user who sets a new app PIN after forgetting the old one gets to the page of the link', async ({
  page,
}) => {
  await startWithPin(page, '1234');
  await page.evaluate(() =>
    window.phone.modules.AppLinks.change({ opening: 'kavora://app/demo/one' }),
  );
  await page.reload();
  await tap(page, 'Forgot App PIN');
  await verify(page, '1111');
  await sees(page, 'Incorrect OTP');
  await verify(page, '1357');
  await enterPin(page, 'Set app password', '5678');
  await enterPin(page, 'Confirm app password', '5678');
  await sees(page, 'Pay a bill');
});

test('a user whose UPI was moved to another phone can still unlock the app, and set a new app PIN', async ({
  page,
  browser,
  baseURL,
}) => {
  await startWithPin(page, '1234');
  const other = await browser.newPage({ baseURL });
  await other.goto('/app/');
  await other.getByLabel('Mobile number').fill(ASHA);
  await tap(other, 'Get code');
  await other.getByLabel('Digit 1 of 4').click();
  await other.keyboard.type('1357');
  await tap(other, 'Continue');
  await sees(other, 'Set up UPI');
  await other.close();

  const hasAnswered = page.waitForResponse(/user\/state/);
  await openLink(page, 'kavora://app/demo/one');
  await hasAnswered;
  await enterPin(page, 'App password please', '1234');
  await sees(page, 'Verify your number');
  await tap(page, 'Later');
  await sees(page, 'Hello, Asha');

  await page.reload();
  await sees(page, 'App password please');
  await tap(page, 'Forgot App PIN');
  await verify(page, '1357');
  await enterPin(page, 'Set app password', '5678');
  await enterPin(page, 'Confirm app password', '5678');
  await sees(page, 'Verify your number');
});

test('a login can show a welcome page before the home tab', async ({ page }) => {
  await page.goto('/app/?page=/dev/answers');
  await tap(page, 'Log in, welcome first');
  await tap(page, 'Continue');
  await sees(page, 'Hello, Asha');
});

test('the app stays covered until the phone recognises the fingerprint', async ({ page }) => {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  await page.evaluate(() => window.phone.modules.DeviceModule.change({ biometricResult: 'ASK' }));
  await page.reload();
  await page.getByRole('button', { name: 'Use a wrong finger' }).click();
  await page.getByRole('button', { name: 'Touch the sensor' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await sees(page, 'Hello, Asha');
});

/**
 * The faults that can occur between the server's answer to a logout and the end of the clean-up.
 */
const troubles = [
  { name: 'nothing fails', begin: () => undefined, isReported: false },
  {
    name: 'the network is gone',
    begin: () => window.phone.modules.Connectivity.change({ network: 'offline' }),
    isReported: false,
  },
  {
    name: 'the secure storage fails',
    begin: () => window.phone.modules.SecureStorage.change({ isBroken: true }),
    isReported: true,
  },
  {
    name: 'the value store is busy',
    begin: () => {
      const { removeItem } = Object.getOwnPropertyDescriptors(Storage.prototype);
      Storage.prototype.removeItem = () => {
        Object.defineProperty(Storage.prototype, 'removeItem', removeItem);
        throw new Error('busy');
      };
    },
    isReported: true,
  },
];

for (const { name, begin, isReported } of troubles) {
  test(`a user who signs out leaves no data to the next one when ${name}`, async ({ page }) => {
    const session = nextSession(page);
    await signIn(page, ASHA);
    const { firstName, lastName, email, accountId, at, rt } = await session;
    const traces = [firstName, lastName, email, accountId, at, rt].map(String);
    const tracesIn = (text: string) => traces.filter((trace) => text.includes(trace));
    await sees(page, 'Hello, Asha');
    await tap(page, 'Card');
    await sees(page, 'Your cards');
    await tap(page, 'UPI');
    await openProfile(page);
    await sees(page, 'Asha Rao');
    // The page is stored only after it was drawn. It contains the account's id for the support
    // chat.
    const storedTraces = async () => tracesIn(Object.values(await storedTexts(page)).join());
    await expect.poll(storedTraces).toEqual(['Asha', 'Rao', accountId]);

    const breakOff = async (route: Route) => {
      const response = await route.fetch();
      await page.evaluate(begin);
      await route.fulfill({ response });
    };
    await page.route(/action\/view/, breakOff, { times: 1 });
    await tap(page, 'Log out');
    await page.waitForFunction(() => window.phone.events.some(({ type }) => type === 'clear'));
    await setNetwork(page, 'wifi');
    await page.evaluate(() => window.phone.modules.SecureStorage.change({ isBroken: false }));
    await tap(page, `Continue as ${KABIR}`);
    await sees(page, 'Hello, Kabir');

    expect(tracesIn(await page.locator('body').innerText())).toEqual([]);
    for (const [place, text] of Object.entries(await storedTexts(page))) {
      expect(tracesIn(text), place).toEqual([]);
    }
    const events = await page.evaluate(() => window.phone.events);
    const afterwards = events.slice(events.findIndex(({ type }) => type === 'clear'));
    expect(tracesIn(JSON.stringify(afterwards))).toEqual([]);
    expect(events.some((event) => event.name === 'LOG_OUT_CLEANUP_FAILURE')).toBe(isReported);
  });
}

/**
 * Sets an app PIN on a phone without biometrics, and starts the app again, which asks for the PIN.
 */
async function startWithPin(page: Page, pin: string) {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  await page.evaluate(() => window.phone.modules.DeviceModule.change({ hasBiometrics: false }));
  await page.reload();
  await enterPin(page, 'Set app password', pin);
  await enterPin(page, 'Confirm app password', pin);
  await sees(page, 'App password please');
  await page.reload();
  await sees(page, 'App password please');
}

async function enterPin(page: Page, title: string, pin: string) {
  await sees(page, title);
  const field = page.getByLabel('App PIN digits').last();
  await field.fill(pin);
  await tap(page, 'Continue');
}
