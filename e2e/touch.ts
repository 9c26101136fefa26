import type { Page } from '@playwright/test';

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
export async function tapTwice(page: Page, name: string) {
  const target = page.getByText(name, { exact: true }).last();
  await target.tap({ trial: true }); // waits until the page takes touches
  const { x = 0, y = 0 } = (await target.boundingBox()) ?? {};
  await page.touchscreen.tap(x + 5, y + 5);
  await page.waitForTimeout(80);
  await page.touchscreen.tap(x + 5, y + 5);
}
