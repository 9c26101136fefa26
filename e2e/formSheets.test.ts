import { expect, test } from './fixtures.ts';
import { pressBack, sees } from './page.ts';

test('closing the sheet about a history that is still loading leaves its page open', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/forms/sheets');
  const opener = page.getByRole('button', { name: 'History still loading' });
  const accept = page.getByRole('button', { name: 'Okay, got it' });
  // The second tap must not close the page below.
  for (const close of [() => accept.dblclick(), () => pressBack(page)]) {
    await opener.click();
    await expect(accept).toBeInViewport({ ratio: 1 });
    await close();
    await expect(accept).toBeHidden();
    await expect(opener).toBeInViewport();
  }
});

test('a sheet of filters returns the chosen ones, and shows them when it opens again', async ({
  page,
}) => {
  const option = (role: 'checkbox' | 'radio', name: string) => page.getByRole(role, { name });
  const apply = page.getByRole('button', { name: 'Apply' });
  await page.goto('/app/?gallery=forms&entry=Filters in a sheet');
  await expect(apply).toBeDisabled();
  await option('checkbox', 'Card').click();
  await option('checkbox', 'UPI Lite').press('Space');
  await expect(option('checkbox', 'Closed account')).toBeDisabled();
  await page.getByRole('tab', { name: 'Type' }).press('Space');
  await expect(option('radio', 'Cashback')).toBeDisabled();
  await option('radio', 'Paid').click();
  await apply.click();
  const [card, lite, paid] = [
    { id: 'card', title: 'Card' },
    { id: 'lite', title: 'UPI Lite' },
    { id: 'paid', title: 'Paid' },
  ];
  await expect(page.getByText(JSON.stringify({ method: [lite, card], type: paid }))).toBeVisible();

  await page.getByRole('button', { name: 'Filter again' }).click();
  await expect(option('checkbox', 'Card')).toBeChecked();
  await page
    .getByRole('button', { name: 'Close', exact: true })
    .click({ position: { x: 9, y: 9 } });
  await expect(apply).toBeHidden();
});

test('a sheet of filters fits on a low screen, where its categories scroll', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 560 });
  await page.goto('/app/?gallery=forms&entry=Filters in a sheet');
  const apply = page.getByRole('button', { name: 'Apply' });
  await expect(apply).toBeInViewport({ ratio: 1 });
  await page.getByRole('tab', { name: 'Tag 6' }).click();
  await page.getByRole('radio', { name: 'Has tag 6' }).click();
  await expect(apply).toBeEnabled();
  await expect(apply).toBeInViewport({ ratio: 1 });
});

test('the back key leads from the page of a notification to the home page', async ({ page }) => {
  await page.goto('/app/?page=/demo/one&notification');
  await page.getByRole('button', { name: 'See your last bill' }).click();
  await expect(page.getByRole('heading', { name: 'Last bill' })).toBeInViewport();
  await pressBack(page);
  await sees(page, 'Hello, Asha');
});
