import { expect, test } from './fixtures.ts';
import { dragFinger } from './touch.ts';

test('the sheet of a split page can be pulled up, scrolled and pulled down', async ({ page }) => {
  await page.goto('/app/?page=/demo/split');
  const handle = page.getByRole('button', { name: 'Show more or less' });
  const edge = async () => Math.round((await handle.boundingBox())?.y ?? 0);
  const card = page.getByLabel('Your card');
  const below = async () => {
    const { y, height } = (await card.boundingBox())!;
    return (await edge()) - y - height;
  };
  const drag = (y: number) => dragFinger(page, { x: 180, y: 500 }, { y });

  // The sheet comes to rest just below the card.
  await card.tap({ trial: true });
  await expect(async () => {
    expect(await below()).toBeGreaterThanOrEqual(0);
    expect(await below()).toBeLessThan(30);
  }).toPass();
  await drag(-200);
  await expect.poll(edge).toBe(195);
  await drag(-400);
  await expect(page.getByText('Payment 1', { exact: true })).not.toBeInViewport();
  expect(await edge()).toBe(195);

  await dragFinger(page, { x: 180, y: 205 }, { y: 300 });
  await expect.poll(below).toBeGreaterThanOrEqual(0);
  // People who can't drag use the button.
  await handle.press('Enter');
  await expect.poll(edge).toBe(195);
});

test('the sheet of a split page is in the same place when the user comes back to it', async ({
  page,
}) => {
  await page.goto(`/app/?page=${encodeURIComponent('/demo/split?open')}`);
  const handle = page.getByRole('button', { name: 'Show more or less' });
  const edge = async () => Math.round((await handle.boundingBox())?.y ?? 0);
  await expect.poll(edge).toBe(195);
  await dragFinger(page, { x: 180, y: 205 }, { y: 300 });
  await expect.poll(edge).toBeGreaterThan(250);
  // The sheet takes no taps until its movement has ended. Nothing on the screen shows that
  // moment, and with Playwright's clock the sheet would take no taps at all.
  await page.waitForTimeout(900);
  const lowered = await edge();

  const twoPages = page.getByText('Two pages', { exact: true });
  await twoPages.tap();
  await page.getByText('Mobile recharge').tap({ trial: true });
  await page.getByRole('button', { name: 'Back' }).last().tap();
  await twoPages.tap({ trial: true });
  expect(await edge()).toBe(lowered);
});
