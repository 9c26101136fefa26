import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { openProfile } from './paying.ts';
import { nextSession, storedTexts } from './storedTexts.ts';

declare global {
  interface Window {
    /** All that this start of the app has shown, also for a moment only. */
    drawn: string;
  }
}

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click();
const sees = (page: Page, text: string) =>
  expect(page.getByText(text, { exact: true }).last()).toBeInViewport();

const KABIR = 'Continue as 9000000002';

for (const moment of [0, 40]) {
  test(`killed ${moment} ms after the answer to a logout, the app forgets its user`, async ({
    page,
  }) => {
    const traces = await lookAroundAsAsha(page);
    await killAfterAnswer(page, moment, 'Log out');
    await expectNothingOf(traces, page);
  });
}

for (const moment of [0, 25]) {
  test(`killed ${moment} ms after another user's login, the app shows nothing of the last`, async ({
    page,
    control,
  }) => {
    const traces = await lookAroundAsAsha(page);
    await control.reset();
    // Home is fetched again, and so the app hears that nobody is signed in.
    await page.evaluate(() => window.phone.pressBack());
    await killAfterAnswer(page, moment, KABIR);
    await expectNothingOf(traces, page);
  });
}

/** Signs in and opens pages that tell who the user is; gives the words that they leave behind. */
async function lookAroundAsAsha(page: Page): Promise<string[]> {
  await page.goto('/app/');
  const session = nextSession(page);
  await tap(page, 'Continue as 9000000001');
  const values = await session;
  await tap(page, 'Card');
  await sees(page, 'Your cards');
  await tap(page, 'UPI');
  await openProfile(page);
  await sees(page, 'Asha Rao');
  return ['firstName', 'lastName', 'email', 'accountId', 'at'].map((field) =>
    String(values[field]),
  );
}

async function killAfterAnswer(page: Page, moment: number, button: string): Promise<void> {
  await page.addInitScript(() => {
    window.drawn = '';
    new MutationObserver(() => {
      window.drawn += document.body?.textContent ?? '';
    }).observe(document, { childList: true, characterData: true, subtree: true });
  });
  await page.evaluate((delay) => {
    const send = window.fetch;
    window.fetch = async (...request) => {
      const response = await send(...request);
      // The phone is registered for its messages by another action.
      if ((request[1]?.body as string | undefined)?.includes('KVLOGIN__')) {
        // A busy machine would kill the app before it has read the answer: it knows of no logout then.
        response.text = async () => {
          const text = await Response.prototype.text.call(response);
          setTimeout(() => window.location.reload(), delay);
          return text;
        };
      }
      return response;
    };
  }, moment);
  const restart = page.waitForEvent('domcontentloaded');
  await tap(page, button);
  await restart;
}

/** Neither after the restart nor once another user has signed in. */
async function expectNothingOf(traces: string[], page: Page): Promise<void> {
  const tracesIn = (text: string) => traces.filter((trace) => text.includes(trace));
  await tap(page, KABIR);
  await sees(page, 'Hello, Kabir');
  await tap(page, 'Card');
  await sees(page, 'Your cards');
  expect(tracesIn(await page.evaluate(() => window.drawn))).toEqual([]);
  for (const [place, text] of Object.entries(await storedTexts(page))) {
    expect(tracesIn(text), place).toEqual([]);
  }
}
