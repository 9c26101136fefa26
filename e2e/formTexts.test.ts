import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

const box = (page: Page, name: string) => page.getByRole('textbox', { name });
const send = (page: Page) => page.getByRole('button', { name: 'Send' });

/** The text of the focused field, with "|" in the place of the caret. */
const textWithCaret = (page: Page) =>
  page.evaluate(() => {
    const { value, selectionStart } = document.activeElement as HTMLInputElement;
    return `${value.slice(0, selectionStart ?? 0)}|${value.slice(selectionStart ?? 0)}`;
  });

test('texts are checked and capitalised while they are typed, and sent as they are shown', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/forms/texts');
  await expect(send(page)).toBeDisabled();
  await box(page, 'Name').pressSequentially('Asha');
  await expect(send(page)).toBeEnabled();
  await box(page, 'Name').fill('');
  await expect(send(page)).toBeDisabled();
  await box(page, 'Name').fill('Asha');

  await box(page, 'Account number').pressSequentially('1234');
  await box(page, 'Repeat it').pressSequentially('1234');
  await box(page, 'Account number').focus();
  // The browser selects the text of a field a moment after the focus.
  await page.waitForFunction(() => window.getSelection()?.toString() === '1234');
  await page.keyboard.press('End');
  await page.keyboard.type('x5');
  await expect(box(page, 'Account number')).toHaveValue('12345');
  await expect(box(page, 'Repeat it')).toHaveAccessibleDescription('Numbers differ');
  await expect(send(page)).toBeDisabled();
  await page.keyboard.press('Backspace');
  await expect(page.getByText('Numbers differ')).toBeHidden();

  await box(page, 'Remarks').pressSequentially('pay now');
  await page.keyboard.press('Home');
  await page.keyboard.type('to ');
  expect(await textWithCaret(page)).toBe('To |Pay now');
  await send(page).click();
  await expect(page.getByText('"remarks":"To Pay now"')).toBeVisible();
});

test('an amount keeps its commas, its limits and the caret, and is sent without commas', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/forms/amounts');
  const amount = box(page, 'Amount');
  await amount.pressSequentially('50000');
  await expect(amount).toHaveValue('50,000');
  await expect(amount).toHaveAccessibleDescription('Amount cannot be more than 5000');
  await amount.fill('');
  await expect(amount).toHaveAccessibleDescription('Amount cannot be less than 100');
  await expect(send(page)).toBeDisabled();

  await amount.pressSequentially('250a');
  await page.keyboard.press('Home');
  await page.keyboard.press('ArrowRight');
  await page.keyboard.type('1');
  expect(await textWithCaret(page)).toBe('2,1|50');
  await page.keyboard.press('Backspace');
  await expect(amount).toHaveValue('250');

  await amount.fill('4999.50');
  await expect(amount).toHaveValue('4,999.50');
  await send(page).click();
  await expect(page.getByText('"amount":"4999.50"')).toBeVisible();
});
