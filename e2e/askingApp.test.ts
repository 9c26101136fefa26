/*
 * Plays the part of another app on the phone that asks for a payment through a UPI link, and
 * checks what it hears back. Each test starts the app with such a link, ends the payment by
 * success, refusal or cancellation, and then reads the simulated phone: which app is in front and
 * which results were delivered. Because the results are compared as a whole list, a second or
 * missing one fails the test as well.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { pressBack, sees } from './page.ts';
import { amountField, payButton, submitPin } from './paying.ts';

/** Starts the app as another app does that asks for a payment. */
async function askFor(page: Page, payment: string, system: 'android' | 'ios' = 'android') {
  // The phone's state is reached through window.phone, so a page of the app has to be loaded
  // before the link can be put there.
  await page.goto('/app/?page=/demo/one');
  await expect(page.getByText('Pay a bill').last()).toBeInViewport();
  // The function runs in the browser and can't see the variables of the test, so both values are
  // handed over as an argument.
  await page.evaluate(
    ([opening, chosen]) => {
      window.phone.modules.AppLinks.change({ opening });
      window.phone.chooseSystem(chosen);
    },
    [payment, system] as const,
  );
  // This second load carries no page in its address, so the link decides what opens. The simulated
  // phone has to keep its state across the load.
  await page.goto('/app/');
}

/** Whether this app is in front, and the results that the other app has received. */
const outcome = (page: Page) =>
  page.evaluate(() => {
    const { UPIPayHandlerModule, AppStateMonitor } = window.phone.modules;
    const results = UPIPayHandlerModule.state.received.map(({ result }) => result);
    return [AppStateMonitor.state.place, ...results];
  });

/**
 * A mandate link to a payee whose payment ends in failure, with nothing for the user to type.
 */
const refused = 'upi://mandate?pa=refused@kavora';
const receipt = 'Your bank refused to pay City Music';

test('a refused payment is explained, then the user returns to the app that asked for it', async ({
  page,
}) => {
  await askFor(page, refused);
  // The countdown shows for a few seconds at most, so it is awaited before the receipt is checked.
  await page.getByText(/^Transaction failure, redirecting to source app in \d$/).waitFor();
  await expect(page.getByText(receipt)).toBeInViewport();
  await expect.poll(() => outcome(page)).toEqual(['background', { Status: 'FAILURE' }]);
});

test('on iOS the app opens its home page before the user returns to the other app', async ({
  page,
}) => {
  await askFor(page, refused, 'ios');
  // The outcome is awaited first. Before it, the missing receipt below would prove nothing, as it
  // might still have been on its way.
  await expect.poll(() => outcome(page)).toEqual(['background', { Status: 'FAILURE' }]);
  await expect(page.getByText(receipt)).toHaveCount(0);
  await expect(page.getByText('Hello, Asha')).toBeInViewport();
});

for (const [amountPage, isOptimized] of [
  ['the app’s own', 'true'],
  ['the server’s', 'false'],
] as const) {
  test(`the other app hears of a payment from ${amountPage} amount page once the bank has taken it`, async ({
    page,
    control,
  }) => {
    // The setting has to be in place before the app starts, and its value is the text 'true' or
    // 'false', not a boolean.
    await control.setRemoteConfig({ is_optimized_payment_flow_enabled: isOptimized });
    await askFor(page, 'upi://pay?pa=slow@kavora');
    await amountField(page).fill('600');
    await sees(page, 'State Bank of India XX1001');
    await payButton(page).click();
    await submitPin(page);
    await expect.poll(() => outcome(page)).toEqual(['background', { Status: 'SUCCESS' }]);
  });
}

test('the server’s amount page names the payee who gets the money, and keeps the amount and note of a link', async ({
  page,
  control,
}) => {
  await control.setRemoteConfig({ is_optimized_payment_flow_enabled: 'false' });
  // The link names two payees and the later one, grocer@kavora, must get the money. The note is
  // percent-encoded, so 'Order%207' reads 'Order 7'.
  const link = 'upi://pay?pa=somebody@kavora&pa=grocer@kavora&am=350&tn=Order%207';
  // With mam=100 the user may change the amount, though not below 100, so 99 is refused. Without
  // it, further down, am=350 is fixed.
  await askFor(page, `${link}&mam=100`);
  await sees(page, 'State Bank of India XX1001');
  await amountField(page).fill('99');
  await sees(page, 'Amount cannot be less than ₹100');

  await askFor(page, link);
  await sees(page, 'State Bank of India XX1001');
  await sees(page, 'Green Grocer');
  await expect(amountField(page)).not.toBeEditable();
  await expect(page.getByRole('textbox').last()).toHaveValue('Order 7');
  await payButton(page).click();
  await submitPin(page);
  const movements = async () => (await control.ledger()).movements;
  // The ledger counts in paise, so ₹350 is 35000. The list must have this one entry, which also
  // shows that the first visit paid nothing.
  await expect.poll(movements).toMatchObject([{ to: 'grocer@kavora', amount: 350_00 }]);
});

for (const [system, leave] of [
  ['android', pressBack],
  ['ios', (page: Page) => page.getByLabel('Back', { exact: true }).last().click()],
] as const) {
  test(`on ${system}, a user who cancels the payment returns to the app that asked for it`, async ({
    page,
  }) => {
    await askFor(page, 'upi://pay?pa=shop@kavora', system);
    // Leaving before the payment page is drawn would not test a cancellation, so the payee is
    // awaited first.
    await page.getByText(/shop@kavora/).waitFor();
    await leave(page);
    await page.getByText('Yes', { exact: true }).click();
    await expect.poll(() => outcome(page)).toEqual(['background', { Status: 'FAILURE' }]);
  });
}
