import type { ElementHandle, Page, Request } from '@playwright/test';
import { expect, test } from './fixtures.ts';

// All cards of a page are drawn at once.
test.use({ viewport: { width: 360, height: 10_000 }, deviceScaleFactor: 1 });

for (const [path, last] of [
  ['/dev/start', 'Login'],
  ['/dev/actions', 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK'],
  ['/dev/answers', 'Log out'],
] as const) {
  test(`nothing on ${path} asks for a service that nobody offers`, async ({ page, control }) => {
    // It would keep the test waiting.
    await control.addRule({ page: '/demo/slow', status: 200 });
    const calls = watchCalls(page);
    const open = async () => {
      await page.goto(`/app/?page=${path}`);
      await page.getByText(last, { exact: true }).waitFor();
      return page.getByRole('button').filter({ hasText: /./ }).elementHandles();
    };

    const missing = new Set<string>();
    let cards = await open();
    for (let index = 0; index < cards.length; index += 1) {
      if (!(await tap(cards[index]))) {
        // An earlier one has closed the page, or still waits for the user.
        cards = await open();
        expect(await tap(cards[index]), `card ${index + 1} does something`).toBe(true);
      }
      await expect.poll(() => calls.size, { intervals: [20] }).toBe(0);
      (await missingServices(page)).forEach((service) => missing.add(service));
    }
    expect([...missing]).toEqual([]);
  });
}

/**
 * Taps a card, even below the pages that others have opened: to go back from each takes minutes.
 * Answers whether the app has then reported anything.
 */
const tap = (card?: ElementHandle) =>
  card?.evaluate(async (button) => {
    const { phone } = window;
    const before = phone.events.at(-1);
    for (let tries = 0; tries < 30 && button.isConnected; tries += 1) {
      (button as HTMLElement).click();
      await new Promise((resolve) => setTimeout(resolve, 20 + 10 * tries));
      if (phone.events.at(-1) !== before) {
        return true;
      }
      // While the phone shows a page of its own, the action that led there keeps others waiting.
      if (document.querySelector('dialog, [aria-label="UPI PIN page"]')) {
        phone.pressBack();
      }
    }
    return false;
  });

/** The calls to the backend that have no answer yet. */
function watchCalls(page: Page): ReadonlySet<Request> {
  const calls = new Set<Request>();
  page.on('request', (request) => request.url().includes('/api/') && calls.add(request));
  page.on('requestfinished', (request) => calls.delete(request));
  page.on('requestfailed', (request) => calls.delete(request));
  return calls;
}

/** What has been asked for in vain since the app was opened, once it has drawn the last answer. */
const missingServices = (page: Page) =>
  page.evaluate(async () => {
    await new Promise((resolve) => requestIdleCallback(resolve));
    return window.phone.events
      .filter(({ name }) => name === 'SERVICE_MISSING')
      .map(({ attributes }) => String(attributes.service));
  });
