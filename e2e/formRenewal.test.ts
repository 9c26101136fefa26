/*
 * Checks what happens to a form that the user has begun to fill in when a fresher version arrives
 * from the backend. `openCopy` shows the stored version and holds back the fresh one, the tests
 * make their changes, and `renew` lets it in. After that the fields mix kept and fresh values, and
 * the form must send what it shows.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { holdAnswers, pressBack } from './page.ts';

const box = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const tick = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
const option = (page: Page, field: string, title: string) =>
  page.getByRole('radiogroup', { name: field }).getByRole('radio', { name: title });

/**
 * Opens the stored copy of the form. The fresh form arrives when the returned function is called.
 */
async function openCopy(page: Page): Promise<() => Promise<void>> {
  // The first visit gets the form from the backend, so that the second can show a stored copy.
  // Going back in between is needed to open the page anew.
  await page.goto('/app/?page=/dev/forms');
  await page.getByRole('button', { name: 'Renewed form' }).click();
  await expect(box(page, 'Amount due')).toHaveValue('500');
  await pressBack(page);
  await expect(box(page, 'Amount due')).toBeHidden();

  // Holding starts only now, because the first visit needed its answer. The copy is recognised by
  // its amount of 500, while the fresh form has 1200.
  const letFreshFormCome = await holdAnswers(page, 'pageUri');
  await page.getByRole('button', { name: 'Renewed form' }).click();
  await expect(box(page, 'Amount due')).toHaveValue('500');
  return letFreshFormCome;
}

test('after a form was renewed, it sends the values that it shows', async ({ page }) => {
  const renew = await openCopy(page);
  const typed = [
    ['Reason', 'Help'],
    ['Branch', 'Delhi'],
    ['Amount', '3,000'],
    ['Travel day', '05/05/2025'],
    ['To', '15/03/2024'],
  ] as const;
  for (const [name, text] of typed) {
    await box(page, name).fill(text);
  }
  for (const field of ['Chosen', 'Disabled']) {
    // "Two" is chosen in the field "Disabled" as well, although the renewed form will not keep it.
    await option(page, field, field === 'Chosen' ? 'Three' : 'Two').click();
  }
  for (const name of [
    'Two',
    'One',
    'Send me news',
    'I accept fees of ₹5',
    'I agree to the terms',
  ]) {
    await tick(page, name).click();
  }
  await page.getByRole('button', { name: 'List' }).click();
  await page.getByRole('radiogroup', { name: 'List' }).getByText('Three').click();
  // All changes have to be made before this call, since they are meant to meet the fresh form.
  await renew();

  // "Reason", "Amount", "Travel day" and "To" keep what was typed. "Amount due" was not touched
  // and goes from 500 to 1200, and "Branch" shows Pune in spite of the typed Delhi.
  const shown = [
    ['Amount due', '1200'],
    ['Note', 'Food'],
    ['Reason', 'Help'],
    ['Branch', 'Pune'],
    ['Amount', '3,000'],
    ['Fee', '2,500'],
    ['Card', '3333 4444'],
    ['Since', '02/01/2024'],
    ['Travel day', '05/05/2025'],
    ['From', '01/02/2024'],
    ['To', '15/03/2024'],
  ] as const;
  for (const [name, text] of shown) {
    await expect(box(page, name)).toHaveValue(text);
  }
  await expect(option(page, 'Untouched', 'Two')).toBeChecked();
  await expect(option(page, 'Chosen', 'Three')).toBeChecked();
  await expect(option(page, 'Disabled', 'Two')).not.toBeChecked();
  await expect(tick(page, 'One')).toBeChecked();
  await expect(tick(page, 'Two')).not.toBeChecked();
  // The exact name "List", without a chosen title behind it, means that the choice of "Three" is
  // gone.
  await expect(page.getByRole('button', { name: 'List', exact: true })).toBeVisible();
  await expect(tick(page, 'Send me news')).toBeChecked();
  // The text has changed from ₹5 to ₹50, so the consent to the old text does not count. "Send me
  // news" reads as before and keeps its tick.
  await expect(tick(page, 'I accept fees of ₹50')).not.toBeChecked();

  // The fresh form refuses two of the values, which have to be corrected first.
  const send = page.getByRole('button', { name: 'Send' }).first();
  const agreement = tick(page, 'I agree to the new terms');
  // The new terms need a new consent, even though the old ones were accepted.
  await expect(agreement).not.toBeChecked();
  await agreement.click();
  await expect(box(page, 'Amount')).toHaveAccessibleDescription('Amount cannot be more than 1000');
  await expect(box(page, 'Travel day')).toHaveAccessibleDescription(/31\/12\/2024/);
  await expect(send).toBeDisabled();
  await box(page, 'Amount').focus();
  // The browser selects the text of a field a moment after the focus.
  await page.waitForFunction(() => window.getSelection()?.toString() === '3,000');
  await box(page, 'Amount').press('End');
  // Deleting the last digit of 3,000 leaves 300, and the comma goes as well. That is below the
  // limit of 1000.
  await box(page, 'Amount').press('Backspace');
  await expect(box(page, 'Amount')).toHaveValue('300');
  // One of the two refused values is corrected, but the travel day still blocks the form.
  await expect(send).toBeDisabled();
  await box(page, 'Travel day').fill('05/05/2024');
  await send.click();

  const received = page.getByText('formData:');
  const text = await received.innerText();
  // Numbers are sent without the signs that only help reading: 2,500 becomes 2500 and "3333 4444"
  // becomes 33334444. The lost choice in "List" must not appear here, since `toEqual` would refuse
  // an extra value.
  expect(JSON.parse(text.slice('formData: '.length))).toEqual({
    due: '1200',
    note: 'Food',
    reason: 'Help',
    branch: 'Pune',
    amount: '300',
    fee: '2500',
    card: '33334444',
    since: '02/01/2024',
    travel: '05/05/2024',
    period: { from: '01/02/2024', to: '15/03/2024' },
    Untouched: 'two',
    Chosen: 'three',
    Several: ['one'],
    news: true,
    fees: false,
    terms: true,
  });
});

test('after a form was renewed, the fields for addresses, banks and auto-load send what they show', async ({
  page,
}) => {
  const renew = await openCopy(page);
  // Only the last pair of groups is used, whose amounts are buttons. The auto-load boxes stay
  // untouched and should therefore take the values of the fresh form.
  await page.getByRole('group', { name: 'When below' }).last().getByText('₹1,000').click();
  await page.getByRole('group', { name: 'Load' }).last().getByText('₹500').click();
  await renew();
  await expect(box(page, 'Amount due')).toHaveValue('1200');
  await expect(box(page, 'Pincode')).toHaveValue('400001');
  await expect(box(page, 'City')).toHaveValue('Mumbai');
  await expect(box(page, 'Bank')).toHaveValue('HDFC Bank');
  await expect(box(page, 'When below')).toHaveValue('200');
  await expect(box(page, 'Load')).toHaveValue('1000');

  // The fresh form no longer offers the amount that was chosen.
  const pills = page.getByRole('group', { name: 'When below', exact: true }).last();
  // A new trigger has to be chosen here, while the load of 500 from before the renewal is still
  // sent.
  await pills.getByText('₹500').click();
  await page.getByRole('button', { name: 'Send' }).last().click();
  const text = await page.getByText('formData:').innerText();
  expect(JSON.parse(text.slice('formData: '.length))).toMatchObject({
    address: { pincode: '400001', city: 'Mumbai', state: 'Maharashtra' },
    bank: { title: 'HDFC Bank' },
    autoLoad: { trigger: '200', load: '1000' },
    autoLoadPills: { trigger: '500', load: '500' },
  });
});
