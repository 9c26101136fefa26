/*
 * Makes choices in radio buttons, checkboxes and a dropdown, and reads back what each form sends.
 * The first test uses the mouse and includes disabled options, the second uses the keyboard and
 * follows the focus from one control to the next.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

test.beforeEach(({ page }) => page.goto('/app/?page=/dev/forms/choices'));

const group = (page: Page, name: string, role: 'group' | 'radiogroup' = 'radiogroup') =>
  page.getByRole(role, { name, exact: true });

test('the chosen options are sent, and a disabled option can’t be chosen', async ({ page }) => {
  const single = group(page, 'RADIO');
  await single.getByText('Current').click();
  // Playwright would wait for a disabled option to become enabled. With `force` the click is made
  // anyway, and "Current" has to stay the only choice.
  await single.getByText('Closed').click({ force: true });
  await expect(single.getByRole('radio', { checked: true })).toHaveCount(1);
  await expect(single.getByRole('radio', { name: 'Current' })).toBeChecked();

  const several = group(page, 'CHECKBOX', 'group');
  // All three are clicked, but "Closed" is missing from the values that are sent.
  for (const option of ['Current', 'Savings', 'Closed']) {
    await several.getByText(option).click({ force: true });
  }
  await page.getByRole('button', { name: 'Send' }).nth(1).click();
  await expect(
    page.getByText(
      'formData: {"INLINE: RADIO":"current","INLINE: CHECKBOX":["current","savings"]}',
    ),
  ).toBeVisible();
});

test('every choice can be made with the keyboard, in the order of the screen', async ({ page }) => {
  const { keyboard } = page;
  const focused = page.locator(':focus');
  await page.getByRole('checkbox', { name: 'I agree to' }).focus();
  await keyboard.press('Space');
  await expect(focused).toBeChecked();
  // The links inside the label are stops of their own, between the checkbox and the button.
  for (const name of ['the terms', 'and the fees', 'Send']) {
    await keyboard.press('Tab');
    await expect(focused).toHaveAccessibleName(name);
  }

  // The name grows from "DROPDOWN OPTION" to "DROPDOWN OPTION, Savings" with the choice. The
  // pattern fits both, so the same locator works before and after.
  const box = page.getByRole('button', { name: /^DROPDOWN OPTION($|, S)/ });
  await box.focus();
  await keyboard.press('Space');
  await expect(box).toHaveAttribute('aria-expanded', 'true');
  await keyboard.press('Tab');
  await keyboard.press('Space');
  // Choosing an option closes the list and gives the focus back to the box.
  await expect(focused).toHaveAccessibleName('DROPDOWN OPTION, Savings');
  await expect(box).toHaveAttribute('aria-expanded', 'false');

  await page.getByRole('button', { name: 'Send' }).last().press('Enter');
  await expect(page.getByText('formData: {"DROPDOWN: DROPDOWN OPTION":"savings"}')).toBeVisible();
});
