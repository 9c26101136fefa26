import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { ASHA, KABIR, openProfile, pressBack, sees, signIn, tap } from './page.ts';
import { nextSession, storedTexts } from './storedTexts.ts';

declare global {
  interface Window {
    /** All texts that the app has shown since it was started, even if only for a moment. */
    drawn: string;
  }
}

const KABIRS_LOGIN = `Continue as ${KABIR}`;

// The app is killed so many milliseconds after an answer. No event can replace these times, because
// the clean-up has to survive its end between any two events.
for (const moment of [0, 40]) {
  test(`an app that is killed ${moment} ms after the answer to a logout forgets its user`, async ({
    page,
  }) => {
    const traces = await lookAroundAsAsha(page);
    await killAfterAnswer(page, moment, 'Log out');
    await expectNothingOf(traces, page);
  });
}

for (const moment of [0, 25]) {
  test(`an app that is killed ${moment} ms after the login of another user shows nothing of the last one`, async ({
    page,
    control,
  }) => {
    const traces = await lookAroundAsAsha(page);
    await control.reset();
    // The app fetches home again, and learns from the answer that nobody is signed in.
    await pressBack(page);
    await killAfterAnswer(page, moment, KABIRS_LOGIN);
    await expectNothingOf(traces, page);
  });
}

/** Signs in and opens pages with personal data. Returns the words that could stay behind. */
async function lookAroundAsAsha(page: Page): Promise<string[]> {
  const session = nextSession(page);
  await signIn(page, ASHA);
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
      // Another action, which registers the phone for messages, doesn't count.
      if ((request[1]?.body as string | undefined)?.includes('KVLOGIN__')) {
        // The delay begins only when the app has read the answer. Before that it can't know of the
        // logout.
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

/**
 * Signs Kabir in and checks that neither the screen nor the phone's storage has shown a trace
 * since.
 */
async function expectNothingOf(traces: string[], page: Page): Promise<void> {
  const tracesIn = (text: string) => traces.filter((trace) => text.includes(trace));
  await tap(page, KABIRS_LOGIN);
  await sees(page, 'Hello, Kabir');
  await tap(page, 'Card');
  await sees(page, 'Your cards');
  expect(tracesIn(await page.evaluate(() => window.drawn))).toEqual([]);
  for (const [place, text] of Object.entries(await storedTexts(page))) {
    expect(tracesIn(text), place).toEqual([]);
  }
}
