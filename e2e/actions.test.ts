import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { pressBack } from './page.ts';
import { submitPin } from './paying.ts';

const open = (page: Page, options = '') => page.goto(`/app/?page=/dev/actions${options}`);

/** Scrolls to the card of an action and taps it. The list draws only the cards near the screen. */
async function tapCard(page: Page, type: string): Promise<void> {
  const card = page.getByText(type, { exact: true });
  await expect(async () => {
    if (await card.isHidden()) {
      await page.mouse.move(180, 500);
      await page.mouse.wheel(0, 400);
    }
    await expect(card).toBeVisible({ timeout: 500 });
  }).toPass();
  await card.click();
}

test('payments open their pages, and leaving a payment has to be confirmed', async ({ page }) => {
  await open(page);
  for (const [type, ...texts] of [
    ['KVUPI__SEND_MONEY_INIT_V2', 'Meera Iyer', '₹10'],
    ['CLIENT_HANDLE_BACKPRESS', 'Cancel Payment?'],
    ['WEBVIEW_PAYMENT_INTENT', 'UPI ID: ravi@kavora'],
  ] as const) {
    await tapCard(page, type);
    for (const text of texts) {
      await expect(page.getByText(text)).toBeInViewport();
    }
    await pressBack(page);
    await expect(page.getByText(texts[0])).toBeHidden();
  }
});

test('setting up autopay asks for the UPI PIN and ends on a page that says so', async ({
  page,
}) => {
  await open(page);
  await tapCard(page, 'KVUPI__AUTOPAY_INIT');
  await submitPin(page);
  await expect(page.getByText('Autopay set up')).toBeInViewport();
});

test('declining a request for money in a notification leads back to the page below', async ({
  page,
}) => {
  await open(page, '&notification');
  await tapCard(page, 'KVUPI__DECLINE_COLLECT_REQUEST');
  await expect(page.getByText('Hello, Asha')).toBeInViewport();
});

test('the event for a shared picture leaves out the picture itself', async ({ page }) => {
  await open(page);
  await tapCard(page, 'CLIENT_SHARE_IMAGE');
  await expect(page.getByText('Pay me with Kavora')).toBeVisible();
  await page.getByRole('button', { name: 'Share', exact: true }).click();
  const reported = () =>
    page.evaluate(
      () =>
        window.phone.events.find(({ name }) => name === 'clientshare_successfully')?.attributes
          .shareURL,
    );
  await expect.poll(reported).toBe('data:image/png;base64,');
});
