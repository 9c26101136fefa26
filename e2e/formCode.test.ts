/*
 * Enters codes of four digits, by SMS and by keyboard, and counts how often they reach the
 * backend. The list of sent codes includes refused ones, so it shows a code that was sent twice or
 * too early. The first test runs the app in a frame beside a panel that delivers the SMS, the
 * second opens the app directly.
 */
import type { FrameLocator, Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import { callsOf } from './page.ts';

/** All codes that were sent, including those that the server has refused. */
const sentCodes = async (control: BackendControl) =>
  (await callsOf(control, 'DEV__FORM')).map(
    ({ formData }) => (formData as { otp?: { otp: string } } | undefined)?.otp?.otp,
  );

const digit = (app: Page | FrameLocator, place: number) => app.getByLabel(`Digit ${place} of 4`);

test('a code that arrives by SMS is filled in and sent once', async ({ page, control }) => {
  // This leaves room for the panel beside the app.
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.goto('/');
  // Only the frame changes its page. The panel around it has to stay, because the SMS is written
  // there.
  await page.frame({ url: /\/app\// })?.goto('/app/?page=/dev/forms/code');
  const app = page.frameLocator('#app');
  await expect(app.getByText(/^Resend in 00:1/)).toBeVisible();
  await page.getByLabel('Text', { exact: true }).fill('1234 is your code');
  await page.getByRole('button', { name: 'Receive' }).click();
  await expect(app.getByText('formData: {"otp":{"otp":"1234"}}')).toBeVisible();
  await expect(app.getByText('Verified!')).toBeAttached();
  expect(await sentCodes(control)).toEqual(['1234']);
});

test('the first code is sent by itself, and after a wrong one the user presses the button', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/forms/code');
  const send = page.getByRole('button', { name: 'Send', exact: true });
  const refusal = page.getByText('Incorrect OTP');
  await expect(digit(page, 1)).toBeFocused();
  // The button is not there at first, since the fourth digit sends the code.
  await expect(send).toBeHidden();
  await page.keyboard.type('1111');
  await expect(refusal).toBeVisible();
  await expect(send).toBeDisabled();

  await page.keyboard.press('Backspace');
  await expect(refusal).toBeHidden();
  await expect(send).toBeDisabled();
  // One digit is already deleted. Three more presses empty the other boxes and lead the focus back
  // to the first.
  for (let place = 3; place > 0; place -= 1) {
    await page.keyboard.press('Backspace');
  }
  await expect(digit(page, 1)).toBeFocused();
  await page.keyboard.type('1234');
  await expect(digit(page, 4)).toHaveValue('4');
  await expect(send).toBeEnabled();
  // The second code is complete but not sent yet: after a refusal, only the button sends.
  expect(await sentCodes(control)).toEqual(['1111']);
  await send.click();
  await expect(page.getByText('formData: {"otp":{"otp":"1234"}}')).toBeVisible();
  expect(await sentCodes(control)).toEqual(['1111', '1234']);
});
