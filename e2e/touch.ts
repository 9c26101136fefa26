import type { Page } from '@playwright/test';
import { slowTimers } from './slowTimers.ts';

interface Place {
  x: number;
  y: number;
}

/** Moves a finger over the screen: the browser scrolls under it as it does on a phone. */
export async function dragFinger(page: Page, from: Place, by: Partial<Place>): Promise<void> {
  const { x = 0, y = 0 } = by;
  const browser = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Place[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', [from]);
  for (let part = 0.1; part < 1.05; part += 0.1) {
    await touch('touchMove', [{ x: from.x + x * part, y: from.y + y * part }]);
    await page.waitForTimeout(16);
  }
  await touch('touchEnd', []);
  await browser.detach();
}

/** As somebody taps who sees nothing happen at once. */
export const tapTwice = (page: Page, name: string) => tapQuickly(page, [name, name]);

/** One after the other, each where it stands before the first tap. */
export async function tapQuickly(page: Page, names: readonly string[]): Promise<void> {
  const places: Place[] = [];
  for (const name of names) {
    const target = page.getByText(name, { exact: true }).last();
    await target.tap({ trial: true }); // waits until the page takes touches
    const { x = 0, y = 0 } = (await target.boundingBox()) ?? {};
    places.push({ x: x + 5, y: y + 5 });
  }
  const restore = await page.evaluateHandle(slowTimers, 100);
  for (const { x, y } of places) {
    await page.touchscreen.tap(x, y);
    await page.waitForTimeout(80);
  }
  await restore.evaluate((inTime) => inTime());
}

/** As somebody types with two thumbs: each touches a button before the other has left the last one. */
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
