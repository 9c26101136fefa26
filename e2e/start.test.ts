import { expect, test } from './fixtures.ts';

test('the app starts', async ({ page }) => {
  await page.goto('/app/');
  await expect(page.getByText('Payments')).toBeVisible();
});
