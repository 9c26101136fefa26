import type { ElementHandle, Page, Request } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { untilDrawn } from './page.ts';

// On such a high screen, the list draws all cards of a page at once.
test.use({ viewport: { width: 360, height: 10_000 }, deviceScaleFactor: 1 });

for (const [path, last] of [
  ['/dev/start', 'Login'],
  ['/dev/actions', 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK'],
  ['/dev/answers', 'Log out'],
] as const) {
  test(`no card on ${path} needs a service that the app lacks`, async ({ page, control }) => {
    // This page would answer too late for the test.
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
      if (!(await tapCard(cards[index]))) {
        // An earlier card has closed the page, or its action still waits for the user.
        cards = await open();
        expect(await tapCard(cards[index]), `card ${index + 1} does something`).toBe(true);
      }
      await expect.poll(() => calls.size, { intervals: [20] }).toBe(0);
      (await missingServices(page)).forEach((service) => missing.add(service));
    }
    expect([...missing]).toEqual([]);
  });
}

/**
 * Taps a card until the app reports an event, and returns whether it has. The card may lie below
 * the pages that other cards have opened, because going back from each of them would take minutes.
 */
const tapCard = (card?: ElementHandle) =>
  card?.evaluate(async (button) => {
    const { phone } = window;
    const before = phone.events.at(-1);
    for (let tries = 0; tries < 30 && button.isConnected; tries += 1) {
      (button as HTMLElement).click();
      // The app ignores a tap while it is busy with the last one, so the tap is repeated after a
      // while.
      await new Promise((resolve) => setTimeout(resolve, 20 + 10 * tries));
      if (phone.events.at(-1) !== before) {
        return true;
      }
      // While the phone shows a page of its own, the action that has opened it blocks all others.
      if (document.querySelector('dialog, [aria-label="UPI PIN page"]')) {
        phone.pressBack();
      }
    }
    return false;
  });

/**
 * The calls to the backend that are waiting for an answer, in a set that changes during the test.
 */
function watchCalls(page: Page): ReadonlySet<Request> {
  const calls = new Set<Request>();
  page.on('request', (request) => request.url().includes('/api/') && calls.add(request));
  page.on('requestfinished', (request) => calls.delete(request));
  page.on('requestfailed', (request) => calls.delete(request));
  return calls;
}

/** The services that the app has needed since it was opened, but that nobody offers. */
async function missingServices(page: Page): Promise<string[]> {
  await untilDrawn(page);
  return page.evaluate(() =>
    window.phone.events
      .filter(({ name }) => name === 'SERVICE_MISSING')
      .map(({ attributes }) => String(attributes.service)),
  );
}
