import type { Locator, Page } from '@playwright/test';
import { expect } from './fixtures.ts';
import { slowTimers } from './slowTimers.ts';

interface Place {
  x: number;
  y: number;
}

/** Moves a finger over the screen. The browser scrolls under it as it does on a phone. */
export async function dragFinger(page: Page, from: Place, by: Partial<Place>): Promise<void> {
  const { x = 0, y = 0 } = by;
  const browser = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Place[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', [from]);
  for (let part = 0.1; part < 1.05; part += 0.1) {
    await touch('touchMove', [{ x: from.x + x * part, y: from.y + y * part }]);
    // The browser handles one move in each frame.
    await page.evaluate(() => new Promise((resolve) => requestAnimationFrame(resolve)));
  }
  await touch('touchEnd', []);
  await browser.detach();
}

/** Drags with the mouse. A pause after each step, in milliseconds, makes the drag slower. */
export async function dragMouse(
  page: Page,
  from: Place,
  by: Partial<Place>,
  { steps = 5, pause = 0 } = {},
): Promise<void> {
  const { x = 0, y = 0 } = by;
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  for (let step = 1; step <= steps; step += 1) {
    await page.mouse.move(from.x + (x * step) / steps, from.y + (y * step) / steps);
    if (pause > 0) {
      // The app tells a throw from a drag by its speed, so this has to be real time.
      await page.waitForTimeout(pause);
    }
  }
  await page.mouse.up();
}

/** Turns the mouse wheel until the view is on the screen: lists draw only the rows near it. */
export async function scrollTo(page: Page, view: Locator, distance: number): Promise<void> {
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, distance);
    await expect(view).toBeInViewport({ timeout: 300 });
  }).toPass();
}

/** Taps a text twice, as people do who see nothing happen at once. */
export const tapTwice = (page: Page, text: string) => tapQuickly(page, [text, text]);

/** Taps the texts one after the other, each at the place that it had before the first tap. */
export async function tapQuickly(page: Page, texts: readonly string[]): Promise<void> {
  const places: Place[] = [];
  for (const text of texts) {
    const target = page.getByText(text, { exact: true }).last();
    await target.tap({ trial: true }); // waits until the page takes touches
    const { x = 0, y = 0 } = (await target.boundingBox()) ?? {};
    places.push({ x: x + 5, y: y + 5 });
  }
  const restore = await page.evaluateHandle(slowTimers, 100);
  for (const { x, y } of places) {
    await page.touchscreen.tap(x, y);
    // This is the pause between two quick taps, which the app measures in real time.
    await page.waitForTimeout(80);
  }
  await restore.evaluate((inTime) => inTime());
}

/** Types as people do with two thumbs: a button is touched before the last one is released. */
export async function typeWithThumbs(page: Page, names: string): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: (Place & { id: number })[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints });
  let last: (Place & { id: number })[] = [];
  for (const [id, name] of Array.from(names).entries()) {
    const { x = 0, y = 0 } =
      (await page.getByRole('button', { name, exact: true }).boundingBox()) ?? {};
    const next = [{ x: x + 5, y: y + 5, id }];
    await touch('touchStart', next);
    if (last.length > 0) {
      await touch('touchEnd', last);
    }
    last = next;
  }
  await touch('touchEnd', last);
  await browser.detach();
}
