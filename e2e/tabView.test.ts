import { expect, test } from './fixtures.ts';
import { pressBack } from './page.ts';
import { dragFinger } from './touch.ts';

test('the titles of a tab view open their pages, and the first one follows the last', async ({
  page,
  control,
}) => {
  await control.addRule({ page: '/demo/long', status: 500 });
  await page.goto('/app/?page=/dev/start&alone');
  await page.getByText('Tabs of pages').click();
  const tabs = page.getByRole('tab');
  const current = page.getByRole('tab', { selected: true });
  const receiptButton = page.getByRole('button', { name: 'Show the receipt' });
  await expect(page.getByText('Pay a bill')).toBeVisible();
  await expect(tabs).toHaveText(['Bills', 'Last bill', 'Tab 3', 'Receipt', 'Fetched']);
  // Only the page in front may show its bottom bar.
  await expect(receiptButton).toBeHidden();

  const startOfCurrent = async () => (await current.boundingBox())?.x;
  await tabs.nth(1).click();
  await expect(receiptButton).toBeVisible();
  await expect.poll(startOfCurrent).toBeCloseTo(28, 0);

  // A page that can't be fetched must not affect the others.
  await tabs.nth(2).click();
  await expect(current).toHaveText('Tab 3');
  await expect(receiptButton).toBeHidden();

  await expect(tabs.nth(5)).toHaveText('Bills');
  await tabs.nth(4).click();
  await expect(current).toHaveText('Fetched');
  await expect.poll(startOfCurrent).toBeCloseTo(28, 0);
  await dragFinger(page, { x: 200, y: 75 }, { x: -100 });
  await expect(current).toHaveText('Bills');
  await page.getByRole('button', { name: 'Electricity' }).click();
  await expect(receiptButton).toBeVisible();
  await expect(current).toBeHidden();
  await pressBack(page);
  await expect(current).toHaveText('Bills');
});
