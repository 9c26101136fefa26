import { contactField, setPermission } from './contacts.ts';
import { expect, test } from './fixtures.ts';

test('people are found by name and number, and only the server that was asked last answers', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/contacts');
  await setPermission(page, 'granted');
  await page.getByText('Pay a contact', { exact: true }).click();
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
    await field.fill('98765123');
    await shows('Searching');
    await field.fill(text);
    await shows('No result found');
  }

  await control.addRule({ times: 1, delay: 2000 });
  const late = page.waitForResponse((response) => response.url().includes('/action/'));
  await field.fill('9876512345');
  await shows('Searching');
  await field.fill('9876512346');
  await shows('Om Puri');
  await late;
  await hides('Naina Sethi');
  await shows('Om Puri');
});
