/*
 * Throws cards off a stack with mouse and keyboard, and checks that widgets keep their place while
 * they load. The stack test goes on with one stack throughout, so each step depends on how many
 * cards are already gone.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { movedViews, watchMoves } from './movedViews.ts';
import { dragMouse } from './touch.ts';

const card = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first();

/** Drags the top card of the first stack. */
const drag = (page: Page, by: { x?: number; y?: number }, pause = 0) =>
  dragMouse(page, { x: 180, y: 200 }, by, { steps: 4, pause });

test('each throw takes one card off a stack, and only a tap opens a card', async ({ page }) => {
  await page.goto('/app/?page=/dev/widgets/stack');
  await expect(card(page, 'Offer 1')).toBeVisible();

  // A slow pull of 16 pixels and a vertical one are no throws, so Offer 1 stays. The next two
  // drags, to the left and to the right, take off Offers 1 and 2.
  await drag(page, { x: 16 }, 150);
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
  await expect(page.getByText('Bill paid')).toBeHidden();
});

test('a page does not jump when the code of its widgets or its pictures arrive late', async ({
  page,
}) => {
  // Watching starts before the first page opens, so that moves during loading are recorded too.
  await watchMoves(page);
  await page.route(/__shared.*\.js|\/images\//, async (route) => {
    // This is the delay of a slow network.
    await page.waitForTimeout(300);
    await route.continue();
  });
  for (const kind of ['plain', 'stack', 'parallax', 'steps-with-cards']) {
    await page.goto(`/app/?page=/dev/widgets/${kind}`);
    await expect(page.getByText('Fields missing')).toBeVisible();
    // The kind is passed as the message, so a failure tells which of the four pages moved.
    expect(await movedViews(page), kind).toEqual([]);
  }
});
