import type { Page } from '@playwright/test';
import { navigate } from '../backend/builders/action.ts';
import { page as pageOf } from '../backend/builders/page.ts';
import { card, cardSlot } from '../backend/builders/widgets.ts';
import { expect, test } from './fixtures.ts';
import { openProfile, pressBack, sees, startPayment, submitPin, tap } from './paying.ts';

const setNetwork = (page: Page, network: 'offline' | 'wifi') =>
  page.evaluate((value) => window.phone.modules.Connectivity.change({ network: value }), network);

test('what comes for a user who has left isn’t kept for the next one', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/contacts');
  await tap(page, 'Ask for an invite');
  await tap(page, 'Allow');
  await sees(page, 'Tara Bose');
  await pressBack(page);
  await tap(page, 'Pay a contact');
  await page.getByPlaceholder('Name or mobile number').fill('kabir');
  await startPayment(page, 'Kabir Sen', '20');
  await submitPin(page);
  await sees(page, '₹20');

  await page.goto('/app/?page=/dev/contacts');
  await tap(page, 'Pay a contact');
  // Stands above all contacts in place of whom the server proposes.
  await expect(page.getByText('Kabir Sen').first()).toBeInViewport();
  await expect(page.getByText('Ravi Menon')).toHaveCount(1);
  await tap(page, 'Ravi Menon');
  await sees(page, 'UPI ID: ravi@kavora');
  await pressBack(page);
  await setNetwork(page, 'offline');
  await tap(page, 'Ravi Menon');
  await sees(page, 'UPI ID: ravi@kavora');
  await pressBack(page);
  await setNetwork(page, 'wifi');

  await control.addRule({ page: '/txn/amt/v3', times: 1, delay: 4000 });
  const asking = page.waitForRequest((request) =>
    Boolean(request.postData()?.includes('KVUPI__PHONE_TO_VPA')),
  );
  await tap(page, 'Meera Iyer');
  const question = await asking;
  // The amount, the contacts and their list.
  for (let count = 0; count < 3; count += 1) {
    await pressBack(page);
  }
  await openProfile(page);
  await tap(page, 'Log out');
  await tap(page, 'Continue as 9000000002');
  expect((await question.response())?.ok()).toBe(true);

  // Without UPI no link from outside opens a page, so the profile leads there.
  const leading = card('Contacts', undefined, navigate('/dev/contacts'));
  const profile = pageOf({ pn: 'Profile', pgid: 'profile' }, [cardSlot('leading', [leading])]);
  await control.addRule({ page: '/profile', envelope: { RESPONSE: profile } });
  await openProfile(page);
  await tap(page, 'Contacts');
  await tap(page, 'Ask for an invite');
  await sees(page, 'Zoya Khan');
  await expect(page.getByText('Tara Bose')).toHaveCount(0);
  await pressBack(page);
  await tap(page, 'Pay a contact');
  await sees(page, 'Ravi Menon');
  await expect(page.getByText('Kabir Sen').first()).not.toBeInViewport();
  await setNetwork(page, 'offline');
  await tap(page, 'Meera Iyer');
  await expect(page.getByLabel('Amount in rupees')).toBeVisible();
  await expect(page.getByText(/^UPI ID/)).toHaveCount(0);
});
