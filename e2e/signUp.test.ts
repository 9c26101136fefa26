import type { Page } from '@playwright/test';
import type { ActionRequestContext } from '../src/network/wire/actionCall.ts';
import { expect, test } from './fixtures.ts';
import { KABIR, moveTo, sees, signIn, tap } from './page.ts';
import { setPin, startPayment, submitPin } from './paying.ts';
import { storedTexts } from './storedTexts.ts';

/** Signs a new user in, up to the choice of a SIM card. */
async function signUp(page: Page, enterCode = () => page.keyboard.type('1357')) {
  await page.goto('/app/');
  await page.getByLabel('Mobile number').fill('+91 98765 43210');
  await tap(page, 'Get code');
  await expect(page.getByLabel('Digit 1 of 4')).toBeFocused();
  await enterCode();
  await tap(page, 'Continue');
  await sees(page, 'Set up UPI');
  await tap(page, 'Continue');
  await sees(page, 'AIRTEL');
}

async function bindSim(page: Page, operator: 'AIRTEL' | 'JIO') {
  await tap(page, operator);
  await tap(page, 'Continue');
  await sees(page, 'Verifying your number');
}

test('a new user signs up, binds the phone and checks a balance', async ({ page, control }) => {
  await signUp(page, async () => {
    await page.keyboard.type('1111');
    await tap(page, 'Continue');
    await sees(page, 'Incorrect OTP');
    const sms = (await control.lastSms()) ?? null;
    await page.evaluate((sent) => window.phone.modules.DeviceModule.change({ sms: sent }), sms);
    await sees(page, 'Verified!');
  });
  await page.reload();
  await bindSim(page, 'AIRTEL');
  await sees(page, 'Linking your accounts');
  await sees(page, 'Canara Bank XX1004');

  await tap(page, 'State Bank of India XX1001');
  await checkBalance(page, '654321');
  await sees(page, 'Wrong UPI PIN');
  await checkBalance(page, '123456');
  await sees(page, '₹24,500.75');
  await tap(page, 'Go to home');
  await sees(page, 'Bills and recharges');
  await expect(page.getByText('Activate UPI', { exact: true })).toHaveCount(0);

  const credentials = (await control.requests()).flatMap(({ body }) => credBlockIn(body));
  expect(credentials).toHaveLength(2);
  const events = await page.evaluate(() => JSON.stringify(window.phone.events));
  const kept = [events, ...Object.values(await storedTexts(page))].join();
  expect(credentials.filter((credential) => kept.includes(credential))).toEqual([]);

  await page.reload();
  await sees(page, 'Bills and recharges');
});

async function checkBalance(page: Page, pin: string) {
  await tap(page, 'Check balance');
  await submitPin(page, pin);
}

function credBlockIn(body: unknown): string[] {
  const { actionRequestContext } = (body ?? {}) as Partial<ActionRequestContext>;
  const credBlock = actionRequestContext?.credBlock;
  return typeof credBlock === 'string' ? [credBlock] : [];
}

test('a user without a bank account links one, sets its UPI PIN and pays with it', async ({
  page,
}) => {
  await signIn(page, KABIR);
  await tap(page, 'Activate UPI');
  await bindSim(page, 'AIRTEL');
  await sees(page, 'No bank account yet');
  await tap(page, 'Link a bank account');
  await tap(page, 'HDFC Bank');

  await page.getByLabel('Last 6 digits of the debit card').fill('123456');
  await page.getByLabel('Valid until').fill('1120');
  await page.getByLabel('Valid until').blur();
  await sees(page, 'This card has expired');
  await page.getByLabel('Valid until').fill('1230');
  await tap(page, 'Continue');
  await setPin(page, '654321');
  await sees(page, 'Your bank didn’t accept this UPI PIN');
  await tap(page, 'Continue');
  await setPin(page, '123456');
  await sees(page, 'You’re ready to pay');

  await page.goto('/app/?page=/dev/pay');
  await startPayment(page, 'Meera Iyer', '5');
  await submitPin(page);
  await sees(page, 'Paid to');
});

test('a SIM card with another number can’t bind the phone, but the right one still can', async ({
  page,
}) => {
  await page.goto('/app/');
  await page.evaluate(() => {
    const { DeviceModule } = window.phone.modules;
    const numbers = ['919876543210', '918765432109'];
    const sims = DeviceModule.state.sims.map((sim, slot) => ({ ...sim, number: numbers[slot]! }));
    DeviceModule.change({ sims });
  });
  await signUp(page);
  await bindSim(page, 'JIO');
  await sees(page, 'This SIM has another number');
  await tap(page, 'Choose another SIM');
  await bindSim(page, 'AIRTEL');
  await sees(page, 'Your bank accounts');
});

test('a user who leaves the app while the phone is being bound has to start the binding again', async ({
  page,
}) => {
  await signUp(page);
  await bindSim(page, 'AIRTEL');
  await moveTo(page, 'background');
  await sees(page, 'You switched to another app');
  await moveTo(page, 'active');
  await tap(page, 'Try again');
  await bindSim(page, 'AIRTEL');
  await sees(page, 'Linking your accounts');
  await moveTo(page, 'background');
  await moveTo(page, 'active');
  await sees(page, 'Your bank accounts');
});
