import type { Page, Route } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import { openProfile } from './paying.ts';
import { nextSession, storedTexts } from './storedTexts.ts';

const ASHA = '9000000001';
const KABIR = '9000000002';

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click();
const sees = (page: Page, text: string) =>
  expect(page.getByText(text, { exact: true }).last()).toBeInViewport();

async function signIn(page: Page, mobileNumber: string) {
  await page.goto('/app/');
  await tap(page, `Continue as ${mobileNumber}`);
}

/** Starts the app for a link, with a user who is signed in. */
async function startByLink(page: Page, link: string) {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  await page.evaluate((opening) => window.phone.modules.AppLinks.change({ opening }), link);
  await page.reload();
}

const userStateCalls = async (control: BackendControl) =>
  (await control.requests()).filter(({ path }) => path === '/1/user/state').length;

test('a new user signs in and looks around', async ({ page }) => {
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
  await page.evaluate(() => window.phone.pressBack());
  await sees(page, 'Hello, Asha');
  await page.evaluate(() => window.phone.pressBack());
  await expect(page.getByText(/exit|leave/i).first()).toBeInViewport();
});

test('a restart lands on the home tab at once, also offline', async ({ page, control }) => {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  await control.clearRequests();
  await page.evaluate(() => window.phone.modules.Connectivity.change({ network: 'offline' }));
  await page.reload();
  await sees(page, 'Hello, Asha');
  expect(await userStateCalls(control)).toBe(0);
});

test('a link opens its page, at the start and in the running app', async ({ page }) => {
  await startByLink(page, 'kavora://app/demo/one');
  await sees(page, 'Most bills are paid within a few seconds.');
  await page.evaluate(() =>
    window.phone.raise('AppLinks', 'url', { url: 'kavora://app/demo/receipt?id=A7' }),
  );
  await sees(page, 'Paid to City Power');
});

test('a payment for another app opens the amount page alone', async ({ page }) => {
  await startByLink(page, 'upi://pay?pa=meera@kavora&am=20');
  await sees(page, 'Pay ₹20');
});

test('the app PIN is set, asked for and changed', async ({ page }) => {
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

test('a payment for another app waits for the app PIN', async ({ page }) => {
  await startWithPin(page, '1234');
  await page.evaluate(() =>
    window.phone.raise('AppLinks', 'url', { url: 'upi://pay?pa=shop@kavora' }),
  );
  await page.evaluate(() => window.phone.pressBack());
  await tap(page, 'NO');
  await enterPin(page, 'App password please', '1234');
  await sees(page, 'UPI ID: shop@kavora');
});

test('nobody sees home while the page that asks for the app PIN fades in', async ({ page }) => {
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
  await page.evaluate(() =>
    window.phone.raise('AppLinks', 'url', { url: 'kavora://app/homepage' }),
  );
  await sees(page, 'App password please');
  expect(await wasHomeSeen()).toBeUndefined();
  await enterPin(page, 'App password please', '1234');
  await sees(page, 'Hello, Asha');
  await expect.poll(wasHomeSeen).toBe('yes');
});

/** Sends a code in place of any that was typed before. */
async function verify(page: Page, code: string) {
  await page.getByLabel('Digit 4 of 4').click();
  for (const _ of code) {
    await page.keyboard.press('Backspace');
  }
  await page.keyboard.type(code);
  await tap(page, 'Verify');
}

test('who has forgotten the app PIN sets another, and lands where the link led', async ({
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

test('who has lost UPI to another phone still unlocks the app, also with a new app PIN', async ({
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
  await page.evaluate(() =>
    window.phone.raise('AppLinks', 'url', { url: 'kavora://app/demo/one' }),
  );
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

test('a login may show what the app is good for before the home tab', async ({ page }) => {
  await page.goto('/app/?page=/dev/answers');
  await tap(page, 'Log in, welcome first');
  await tap(page, 'Continue');
  await sees(page, 'Hello, Asha');
});

test('the phone keeps the app covered until it knows the finger', async ({ page }) => {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');
  await page.evaluate(() => window.phone.modules.DeviceModule.change({ biometricResult: 'ASK' }));
  await page.reload();
  await page.getByRole('button', { name: 'Use a wrong finger' }).click();
  await page.getByRole('button', { name: 'Touch the sensor' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await sees(page, 'Hello, Asha');
});

/** What may go wrong between the server's answer to a logout and the end of the clean-up. */
const troubles = [
  { name: 'all goes well', begin: () => undefined, isReported: false },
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
  test(`who signs out leaves nothing to the next user: ${name}`, async ({ page }) => {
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
    // The page is stored after it has been drawn; its help names the account.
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
    await page.evaluate(() => {
      window.phone.modules.Connectivity.change({ network: 'wifi' });
      window.phone.modules.SecureStorage.change({ isBroken: false });
    });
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

/** Starts the app at its PIN page, on a phone without biometrics. */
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
