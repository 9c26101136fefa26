import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { holdAnswers, sees, tap } from './page.ts';
import { amountField, openPayees, payButton, payer, pinPage, submitPin } from './paying.ts';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const manage = (page: Page) => page.goto('/app/?page=/upi_lite/management');

/** Chooses the two amounts in the open editor of the auto-load. */
async function chooseAmounts(page: Page, trigger: string, load: string) {
  const pills = (name: string) => page.getByRole('group', { name }).last();
  await pills('When below').getByText(trigger).click();
  await pills('Load').getByText(load).click();
}

async function changeAmounts(page: Page, trigger: string, load: string) {
  await button(page, 'Change the amounts').click();
  await chooseAmounts(page, trigger, load);
  await tap(page, 'Save');
}

test('a wallet with auto-load loads the chosen amount when its balance gets low', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/pay&wallet=500');
  await sees(page, 'Green Grocer');

  await manage(page);
  await page.getByRole('switch', { name: 'Auto-load' }).press('Space');
  await changeAmounts(page, '₹400', '₹1,000');
  await sees(page, '₹400');
  await sees(page, '₹1,000');
  await button(page, 'Turn on').click();
  await submitPin(page);
  await sees(page, 'Active');

  await openPayees(page);
  await tap(page, 'Meera Iyer');
  await amountField(page).fill('100');
  await expect(payer(page)).toHaveAccessibleName(/zeniUPI Plus/);
  await payButton(page).click();
  await sees(page, 'Paid to');
  await manage(page);
  await sees(page, '₹1400');
  const { accounts } = await control.ledger();
  expect(accounts.find(({ id }) => id === '9000000001/LRN1')?.balance).toBe(1400_00);

  for (const [change, state] of [
    ['Pause', 'Paused'],
    ['Resume', 'Active'],
  ] as const) {
    await button(page, change).click();
    await submitPin(page);
    await sees(page, state);
  }
  await button(page, 'Turn off').click();
  await submitPin(page);
  await expect(page.getByRole('switch', { name: 'Auto-load' })).not.toBeChecked();
});

test('auto-load can be turned on while money is added for the first time', async ({ page }) => {
  await page.goto('/app/?page=/upi_lite/onboarding');
  await amountField(page).fill('500');
  await page.getByRole('switch', { name: 'Auto-load' }).click();
  await changeAmounts(page, '₹400', '₹1,500');
  await expect(amountField(page)).toHaveValue('500');
  await expect(page.getByRole('switch', { name: 'Auto-load' })).toBeChecked();

  await amountField(page).fill('450');
  await button(page, 'Add money').click();
  await pinPage(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(amountField(page)).toHaveValue('450');
  await button(page, 'Add money').click();
  await submitPin(page);
  await sees(page, 'Paid to');
  await manage(page);
  await sees(page, '₹450');
  await sees(page, 'Active');
  await sees(page, '₹1,500');
});

test('limits that arrive after the page was opened still apply to its amounts', async ({
  page,
  control,
}) => {
  await control.setRemoteConfig({ upi_lite_configs: '{"maxLoadAmount":1000}' });
  const letSettingsCome = await holdAnswers(page, '/dev/remote-config');
  await page.goto('/app/?page=/upi_lite/auto_load');
  await chooseAmounts(page, '₹400', '₹1,000');
  await expect(button(page, 'Save')).toBeEnabled();
  await letSettingsCome();
  await sees(page, 'Load Amount should be less than 600');
  await expect(button(page, 'Save')).toBeDisabled();
});
