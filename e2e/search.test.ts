import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { callsOf, holdAnswers, press, pressBack, sees, tap } from './page.ts';
import { amountField } from './paying.ts';
import { tapTwice } from './touch.ts';

const field = (page: Page) => page.getByRole('searchbox').last();

test('a bank can be found by its name and linked', async ({ page, control }) => {
  await page.goto('/app/?page=/dev/contacts');
  await tap(page, 'Link UPI account');
  await sees(page, 'Name of your bank');
  await tapTwice(page, 'Name of your bank');
  await expect(field(page)).toBeFocused();
  await sees(page, 'Select Bank');
  await pressBack(page);
  await sees(page, 'Link a bank account');

  await tap(page, 'Name of your bank');
  await field(page).fill('zzz');
  await sees(page, 'No bank found, Please search again with correct name.');
  await press(page, 'Clear');
  await sees(page, 'Airtel Payments Bank');
  await expect(field(page)).toBeFocused();
  await field(page).fill('kotakbank');
  await expect(page.getByText('Airtel Payments Bank')).toBeHidden();
  await tapTwice(page, 'Kotak Bank');
  await sees(page, 'Kotak Bank is linked already');
  await tap(page, 'Keep this one');
  await tap(page, 'Kotak Bank');
  await tap(page, 'Link another account');
  await sees(page, 'Bank accounts');
  expect(await callsOf(control, 'DEV__LINK_ACCOUNT')).toMatchObject([
    { bankName: 'Kotak Bank' },
    { bankName: 'Kotak Bank' },
    { bankName: 'Kotak Bank', isAnother: true },
  ]);
});

test('a payee is found by their UPI address, and a late answer shows nobody else', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/contacts');
  await tap(page, 'Pay a UPI ID');
  await field(page).fill('meera@ka');
  await expect(page.getByRole('button', { name: '@kavora' })).toBeVisible();
  await expect(page.getByRole('button', { name: '@okbizaxis' })).toBeHidden();
  const letMeeraCome = await holdAnswers(page, 'meera@kavora');
  await press(page, '@kavora');
  await expect(field(page)).toBeFocused();
  await sees(page, 'Searching');
  await field(page).fill('ravi@kavora');
  await sees(page, 'Ravi Menon');
  await letMeeraCome();
  await expect(page.getByText('Meera Iyer')).toBeHidden();

  await field(page).fill('meera@kavora');
  await sees(page, 'Meera Iyer');
  await tapTwice(page, 'Meera Iyer');
  await expect(amountField(page)).toBeFocused();
  await sees(page, 'UPI ID: meera@kavora');
  await pressBack(page);
  await expect(field(page)).toHaveValue('meera@kavora');
});
