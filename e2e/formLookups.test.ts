/*
 * Looks up cities by pincode and banks by name, and checks how the form deals with late, missing
 * and repeated answers. Answers are held back or the network is switched off to bring about each
 * case. The bank test also counts the requests, and then reads the values that the form sends.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { holdAnswers, press, requestWith, setNetwork } from './page.ts';

const input = (page: Page, name: string) => page.getByRole('textbox', { name });
const hint = (page: Page) => page.getByText('This will be auto-filled on entering Pin Code');

test.beforeEach(({ page }) => page.goto('/app/?page=/dev/forms/lookups'));

test('a pincode fills in its city and state, and a late answer for another pincode is ignored', async ({
  page,
}) => {
  const pincode = input(page, 'Pincode');
  const city = input(page, 'City');
  await city.click({ force: true });
  await expect(hint(page)).toBeVisible();

  const letAnswerCome = await holdAnswers(page, '110001');
  // Waiting begins before the pincode is typed, as the request could otherwise be missed.
  const isAsked = requestWith(page, '110001');
  await pincode.fill('110001');
  await isAsked;
  await pincode.press('End');
  // The pincode is now 11000, so the held answer belongs to a number that is no longer there and
  // must not fill in the city.
  await pincode.press('Backspace');
  await letAnswerCome();
  await expect(city).toHaveValue('');
  await pincode.fill('560001');
  await expect(city).toHaveValue('Bengaluru');
  await expect(input(page, 'State')).toHaveValue('Karnataka');

  // Without a network there is no answer, and the former city must not stay.
  await setNetwork(page, 'offline');
  await pincode.fill('400001');
  await expect(city).toHaveValue('');
  // The pincode is not typed again: the return of the network is enough to get the city.
  await setNetwork(page, 'wifi');
  await expect(city).toHaveValue('Mumbai');

  await pincode.fill('999999');
  await expect(page.getByText('No such pincode')).toBeVisible();
  // With one digit less, the message about the former pincode no longer applies.
  await pincode.fill('99999');
  await expect(page.getByText('No such pincode')).toBeHidden();
});

test('a bank is searched for once when the user stops typing, and the chosen one is sent', async ({
  page,
  control,
}) => {
  await input(page, 'Pincode').fill('560001');
  await expect(input(page, 'City')).toHaveValue('Bengaluru');
  // Forgets the requests made so far, so that those of the pincode are not in the list below.
  await control.clearRequests();
  for (const text of ['b', 'ba', 'ban', 'bank']) {
    await input(page, 'Bank').fill(text);
  }
  await press(page, 'Bank of India');
  await expect(input(page, 'Bank')).toHaveValue('Bank of India');
  const searches = (await control.requests()).filter(({ path }) => path.endsWith('/action/view'));
  // The array must have one entry: four quick changes lead to a single search, for the last text
  // "bank".
  expect(searches.map(({ body }) => body)).toMatchObject([
    { actionRequestContext: { type: 'DEV__BANKS', prefix: 'bank' } },
  ]);

  await page.getByRole('button', { name: 'Send' }).click();
  const values = page.getByText(/^formData: /);
  await expect(values).toContainText(
    '"address":{"pincode":"560001","city":"Bengaluru","state":"Karnataka"}',
  );
  await expect(values).toContainText('"bank":{"id":"bank-2","title":"Bank of India"}');
});
