import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { slowTimers } from './slowTimers.ts';

const card = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first();

/** Drags what lies at the first deck by the mouse, whose click follows at once. */
async function drag(page: Page, by: { x?: number; y?: number; pause?: number }): Promise<void> {
  const { x = 0, y = 0, pause = 0 } = by;
  const start = { x: 180, y: 200 };
  await page.mouse.move(start.x, start.y);
  await page.mouse.down();
  for (let part = 0.25; part <= 1; part += 0.25) {
    await page.mouse.move(start.x + x * part, start.y + y * part);
    await page.waitForTimeout(pause);
  }
  await page.mouse.up();
}

test('each throw takes one card off a stack, and only a tap opens it', async ({ page }) => {
  await page.goto('/app/?page=/dev/widgets/stack');
  await expect(card(page, 'Offer 1')).toBeVisible();

  await drag(page, { x: 16, pause: 150 });
  await drag(page, { y: 60 });
  await expect(card(page, 'Offer 1')).toBeVisible();
  await drag(page, { x: -120 });
  await drag(page, { x: 120 });
  await expect(card(page, 'Offer 3')).toBeFocused();
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('ArrowRight');
  await expect(card(page, 'Copy this offer')).toBeFocused();
  const copied = page.getByText('Offer code copied');
  await expect(copied).toBeHidden();
  await expect(page.getByText('Bill paid')).toBeHidden();

  await page.mouse.click(180, 200);
  await expect(copied).toBeVisible();
});

test('a page never jumps when the code of its widgets or the pictures come late', async ({
  page,
}) => {
  await page.addInitScript(slowTimers, 1000);
  await page.route(/__shared.*\.js|\/images\//, async (route) => {
    await page.waitForTimeout(300);
    await route.continue();
  });
  for (const kind of ['plain', 'stack', 'parallax', 'steps-with-cards']) {
    await page.goto(`/app/?page=/dev/widgets/${kind}`);
    await expect(page.getByText('Fields missing')).toBeVisible();
    await page.waitForTimeout(1000);
    const shift = await page.evaluate(async () => {
      let sum = 0;
      const add = (entry: PerformanceEntry & { value?: number }) => (sum += entry.value ?? 0);
      const observer = new PerformanceObserver((list) => list.getEntries().forEach(add));
      observer.observe({ type: 'layout-shift', buffered: true });
      await new Promise((resolve) => setTimeout(resolve, 200));
      return sum;
    });
    // The app's empty frame moves a little as it starts.
    expect(shift, kind).toBeLessThan(0.05);
  }
});
