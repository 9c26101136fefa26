/*
 * Follows one recharge from the choice of a contact through the choice of a network and plan to
 * the payment and the history. On the way it goes back and picks another contact, and it loses the
 * answer to the payment on purpose. The steps depend on each other, since each continues on the
 * page that the last one left open.
 */
import { contactRow, setPermission, takesTouches } from './contacts.ts';
import { expect, test } from './fixtures.ts';
import { pressBack, sees, tap } from './page.ts';
import { pressPay, submitPin } from './paying.ts';
import { tapTwice } from './touch.ts';

test('a recharge for a contact is paid once although its answer is lost, and is in the history', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/recharge');
  await setPermission(page, 'granted');
  await tap(page, 'Mobile recharge');
  await expect(contactRow(page, /^Asha/)).toBeInViewport();
  await takesTouches(page, /^Jane Smith/);
  await contactRow(page, /^Jane Smith/).click();
  await tap(page, 'Choose another number');
  // When Playwright repeats a click, it scrolls the list, perhaps until this row is covered.
  await contactRow(page, /^Ravi Menon/).evaluate((row) => row.scrollIntoView({ block: 'center' }));
  await takesTouches(page, /^Ravi Menon/);
  await contactRow(page, /^Ravi Menon/).click();
  await sees(page, '9876500001');

  // Changing the network leads back to the plans, from where the back key leads to the contacts.
  await tapTwice(page, 'Change');
  await tap(page, 'Jio');
  await tap(page, 'Delhi');
  await sees(page, 'Jio, Delhi');
  await pressBack(page);
  await contactRow(page, /^Ravi Menon/).click();
  // The choice of Jio and Delhi isn't kept for the number: choosing the contact again brings back
  // its first network.
  await sees(page, 'Airtel, Karnataka');

  await page.getByRole('button', { name: /^View details.*₹299/ }).click();
  for (const text of ['Films', 'Music', 'Vouchers']) {
    await sees(page, text);
  }
  await tap(page, 'Recharge ₹299');
  await sees(page, 'Airtel prepaid');
  await sees(page, '98765 00001');
  // The payment reaches the backend, but its answer is dropped, so the app can't know the outcome
  // and shows it as pending.
  await control.addRule({ action: 'KVUPI__SEND_MONEY', drop: true });
  await pressPay(page);
  await submitPin(page);
  await sees(page, 'Payment pending');
  // The rule has to go before the refresh.
  await control.clearRules();
  await tap(page, 'Refresh');
  await expect(page.getByText('Show more')).toBeAttached();
  // One entry of 299_00 paise, which is ₹299, is allowed. A repeated payment would make the array
  // longer and fail.
  expect((await control.ledger()).movements).toMatchObject([
    { from: '9000000001/B1', to: 'airtel@kavora', amount: 299_00 },
  ]);

  await pressBack(page);
  await tap(page, 'History');
  await tap(page, 'Airtel Prepaid');
  await tap(page, 'Show more');
  await sees(page, 'Vouchers');
});
