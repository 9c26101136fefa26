/*
 * Types dates into boxes of several formats and checks the slashes, the error messages and the
 * values that are sent. The three dates with errors are then corrected digit by digit, which also
 * tests the caret, before the form is sent.
 */
import { expect, test } from './fixtures.ts';

test('dates get their slashes while they are typed, are checked, and are sent as they are shown', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/forms/dates');
  const box = (label: string) => page.getByRole('textbox', { name: label, exact: true });
  const send = page.getByRole('button', { name: 'Send' });
  // Each entry holds a label, the keys and the text they should give: 0527 becomes 05/27.
  // "Customer since" gets no keys and shows the value it came with.
  const typed = [
    ['Birthday', '2902', '29/02'],
    ['Due', '120524', '12/05/24'],
    ['Travel day', '31042026', '31/04/2026'],
    ['Card valid until', '0527', '05/27'],
    ['Customer since', '', '04/2021'],
    ['Born', '01012009', '01/01/2009'],
    ['From', '10012024', '10/01/2024'],
    ['To', '05012024', '05/01/2024'],
  ] as const;
  for (const [label, keys, text] of typed) {
    await box(label).pressSequentially(keys);
    await expect(box(label)).toHaveValue(text);
  }
  await expect(box('Travel day')).toHaveAccessibleDescription('Invalid Date');
  await expect(box('Born')).toHaveAccessibleDescription('Born cannot be greater than 31/12/2008');
  await expect(box('To')).toHaveAccessibleDescription('End Date cannot be before start date');

  // The caret stays in its place while a digit is corrected.
  for (const [label, steps, digit] of [
    ['Travel day', 2, '0'],
    ['Born', 10, '8'],
    ['From', 2, '2'],
  ] as const) {
    // Two steps to the right in 31/04/2026 put the caret behind the 1. Backspace and 0 then give
    // 30/04/2026, but a caret that had jumped would put the 0 elsewhere.
    await box(label).press('Home');
    for (let step = 0; step < steps; step += 1) {
      await box(label).press('ArrowRight');
    }
    await box(label).press('Backspace');
    await box(label).press(digit);
    await expect(box(label)).not.toHaveAttribute('aria-invalid');
  }
  // "From" is now 12/01/2024, still after 05/01/2024, so the error at "To" has to stay.
  await expect(box('To')).toHaveAttribute('aria-invalid', 'true');
  await box('From').press('ControlOrMeta+a');
  // The whole text arrives as one input, not key by key, and gets its missing zero. Both dates are
  // then equal, which is allowed.
  await page.keyboard.insertText('5/01/2024');
  await expect(box('From')).toHaveValue('05/01/2024');
  await expect(box('To')).not.toHaveAttribute('aria-invalid');

  await send.click();
  // Without its outer braces, the period can be found as a part of the longer text.
  await expect(page.getByText('formData:')).toContainText(
    JSON.stringify({ period: { from: '05/01/2024', to: '05/01/2024' } }).slice(1, -1),
  );
  await expect(page.getByText('formData:')).toContainText('"travel":"30/04/2026"');
});
