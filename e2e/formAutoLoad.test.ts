/*
 * Chooses pairs of amounts for automatic loading, in two forms on one page. The first form accepts
 * a pair that is too high but shows an error and blocks sending, while the second disables the
 * amounts that no longer fit.
 */
import { expect, test } from './fixtures.ts';

test.beforeEach(({ page }) => page.goto('/app/?page=/dev/forms/auto-load'));

test('a sum that is too high is refused until one of the two amounts is lowered', async ({
  page,
}) => {
  const amounts = (name: string) => page.getByRole('group', { name }).first();
  const load = page.getByRole('textbox', { name: 'Load' });
  const send = page.getByRole('button', { name: 'Send' }).first();
  const message = page.getByText('Load Amount should be less than 500');

  // With 1,500 as the trigger, a load of 1,000 is above the 500 that the message names. Lowering
  // the trigger to 500 makes the same load valid, without touching it.
  await amounts('When below').getByText('₹1,500').click();
  await amounts('Load').getByText('₹1,000').click();
  await expect(message).toBeVisible();
  await expect(load).toHaveAttribute('aria-invalid', 'true');
  await expect(send).toBeDisabled();

  await amounts('When below').getByText('₹500').click();
  await expect(message).toBeHidden();
  await send.click();
  await expect(
    page.getByText('formData: {"autoLoad":{"trigger":"500","load":"1000"}}'),
  ).toBeVisible();
});

test('amounts that would make the sum too high can’t be chosen', async ({ page }) => {
  const pill = (name: string, title: string) =>
    page.getByRole('group', { name }).last().getByRole('button', { name: title });
  const send = page.getByRole('button', { name: 'Send' }).last();

  await expect(pill('Load', '₹2,000')).toBeEnabled();
  await expect(send).toBeDisabled();
  await pill('When below', '₹500').click();
  // Each choice limits the other group: 500 and 2,000 would be too much, while 500 and 1,500 pass.
  // After that, a trigger of 1,000 is too high.
  await expect(pill('Load', '₹2,000')).toBeDisabled();
  await pill('Load', '₹1,500').click();
  await expect(pill('When below', '₹1,000')).toBeDisabled();
  await send.click();
  await expect(
    page.getByText('formData: {"autoLoadPills":{"trigger":"500","load":"1500"}}'),
  ).toBeVisible();
});
