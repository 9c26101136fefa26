/*
 * Searches contacts by parts of names and numbers, and checks which rows, texts and answers stay
 * on the screen. The last part holds back one answer of the backend to bring two answers into the
 * wrong order.
 */
import { contactField, setPermission } from './contacts.ts';
import { expect, test } from './fixtures.ts';
import { holdAnswers, tap } from './page.ts';

test('people are found by name and number, and a late answer does not replace a newer one', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/contacts');
  await setPermission(page, 'granted');
  await tap(page, 'Pay a contact');
  const field = contactField(page);
  const shows = (name: string) =>
    expect(page.getByText(name, { exact: true }).last()).toBeVisible();
  const hides = (name: string) => expect(page.getByText(name, { exact: true })).toHaveCount(0);

  await shows('Office Desk');
  await field.fill('of land');
  await hides('Office Desk');
  await shows('Land Office');
  await field.fill('91 98765 00001');
  await shows('Ravi Menon');
  for (const text of ['+65 9123 4567', 'ravi.9876512345@kavora', 'qqq']) {
    // This search puts "Searching" on the screen first. Otherwise "No result found" could still be
    // there from the previous text of the loop.
    await field.fill('98765123');
    await shows('Searching');
    await field.fill(text);
    await shows('No result found');
  }

  const letOldAnswerCome = await holdAnswers(page, '9876512345');
  await field.fill('9876512345');
  await shows('Searching');
  await field.fill('9876512346');
  await shows('Om Puri');
  // The answer for the older number arrives after the newer one is shown. Naina Sethi must not
  // replace Om Puri.
  await letOldAnswerCome();
  await hides('Naina Sethi');
  await shows('Om Puri');
});
