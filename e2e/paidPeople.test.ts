/*
 * Pays two people and checks where they turn up afterwards: in the row of people on the home page
 * and among the recent payments above the contacts. The test notes the row first, pays one person
 * by way of the contacts and the other from the sample payees, and then compares the order. The
 * helpers load the app from its address again, so the lists are built anew before they are read.
 */
import type { Page } from '@playwright/test';
import { contactField, setPermission, takesTouches } from './contacts.ts';
import { expect, test } from './fixtures.ts';
import { press, pressBack, sees, tap } from './page.ts';
import { openPayees, startPayment, submitPin } from './paying.ts';

test.use({ viewport: { width: 360, height: 780 } });

test('the people who were paid last are shown at home and above the contacts, with their names from the phone book', async ({
  page,
  control,
}) => {
  // The first row below names three people after "Self pay", as many as `maxCount`, and the second
  // row two, as many as `minCount`.
  await control.setRemoteConfig({
    suggested_vpas_count: JSON.stringify({ minCount: 2, maxCount: 3 }),
    transaction_ledger_config: JSON.stringify({ enableP2PLedger: true }),
  });
  await openPayees(page);
  await setPermission(page, 'granted');
  await goHome(page);
  expect(await peopleAtHome(page)).toEqual(['Self pay', 'Meera Iyer', 'Ravi Menon', 'Landlord']);

  await openContacts(page);
  // Small letters and half a surname have to be enough to find the contact.
  await contactField(page).fill('meera iy');
  await takesTouches(page, /^Meera Iyer/);
  await startPayment(page, 'Meera Iyer', '600');
  // The phone book writes it as "098765 00002".
  expect(JSON.stringify(await control.requests())).toContain('"paymentAddress":"9876500002"');
  await submitPin(page);
  await seesReceipt(page, 'Meera Iyer');
  await openPayees(page);
  await startPayment(page, 'Ravi Menon', '200');
  await submitPin(page);
  await seesReceipt(page, 'Ravi Menon');

  await goHome(page);
  // Ravi was paid last, so he now stands before Meera, who led the row at first.
  expect(await peopleAtHome(page)).toEqual(['Self pay', 'Ravi Menon', 'Meera Iyer']);
  await page.getByText('Meera Iyer', { exact: true }).first().click();
  await sees(page, 'UPI ID: meera@kavora');

  // The contacts show the last payments once an amount page has loaded them.
  await openContacts(page);
  await sees(page, 'Recents');
  await tap(page, 'Meera Iyer');
  await sees(page, 'UPI ID: meera@kavora');
  await pressBack(page);
  await sees(page, 'Recents');
  await expect(page.getByText(/^Sent ₹600 on /).first()).toBeInViewport();
});

const seesReceipt = (page: Page, payee: string) =>
  expect(page.getByRole('button', { name: `Paid to ${payee}` })).toBeVisible();

async function goHome(page: Page) {
  await page.goto('/app/');
  await sees(page, 'Self pay');
}

/** The people above the last payments, where some of their names appear again. */
async function peopleAtHome(page: Page): Promise<string[]> {
  const names = /^(Self pay|Ravi Menon|Meera Iyer|Landlord|Last payments)$/;
  // `allTextContents` doesn't wait for anything, so the page must be there already. `goHome` sees
  // to that.
  const texts = await page.getByText(names).allTextContents();
  // "Self pay, Ravi Menon, Last payments, Ravi Menon" becomes the first two names. The heading
  // must be on the page: without it `indexOf` gives -1, and `slice` would merely drop the last
  // text.
  return texts.slice(0, texts.indexOf('Last payments'));
}

async function openContacts(page: Page) {
  await page.goto('/app/?page=/dev/contacts');
  await press(page, 'Pay a contact /txn/contacts');
}
