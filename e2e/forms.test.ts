import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';

const open = (page: Page, form: string) => page.goto(`/app/?page=/dev/forms/${form}`);
const textBox = (page: Page, name: string) => page.getByRole('textbox', { name });
const box = (page: Page, name: string) => page.getByRole('checkbox', { name });
const send = (page: Page) => page.getByRole('button', { name: 'Send' });
const received = (page: Page) => page.getByText('formData:');
const pressBack = (page: Page) => page.evaluate(() => window.phone.pressBack());

/** The forms that were sent; one that was repeated after a failure counts once. */
async function submissions(control: BackendControl): Promise<unknown[]> {
  const requests = await control.requests();
  const sent = requests.flatMap(({ headers, body }) => {
    const context = (body as { actionRequestContext?: { type: string } })?.actionRequestContext;
    return context?.type === 'DEV__FORM' ? [[headers['x-request-id'], context] as const] : [];
  });
  return [...new Map(sent).values()];
}

test('a refused value is told at its field until it changes, each time anew', async ({ page }) => {
  await open(page, 'texts');
  const refusal = page.getByText('The server refuses this name');
  await expect(send(page)).toBeDisabled();
  await textBox(page, 'Name').fill('refuse');
  for (let round = 0; round < 2; round++) {
    await send(page).click();
    await expect(refusal).toBeVisible();
    await expect(send(page)).toBeDisabled();
    await textBox(page, 'Name').fill('refused');
    await expect(refusal).toBeHidden();
    await textBox(page, 'Name').fill('refuse');
  }
  await textBox(page, 'Name').fill('Meera');
  await send(page).click();
  await expect(received(page)).toContainText('"name":"Meera"');
});

test('a slow form is sent once however often it is tapped', async ({ page, control }) => {
  await control.addRule({ action: 'DEV__FORM', delay: 1000 });
  await open(page, 'texts');
  await textBox(page, 'Name').fill('Meera');
  await send(page).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  await expect(send(page)).toHaveAttribute('aria-busy', 'true');
  // Also while the next page slides in.
  const { x, y } = (await send(page).boundingBox()) ?? { x: 0, y: 0 };
  while (await received(page).isHidden()) {
    await page.mouse.click(x + 50, y + 20);
  }
  await expect(received(page)).toBeInViewport();
  expect(await submissions(control)).toHaveLength(1);
  await pressBack(page);
  await expect(textBox(page, 'Name')).toBeInViewport();
  await expect(received(page)).toBeHidden();
});

test('a form that could not be sent keeps its texts and can be sent again', async ({
  page,
  control,
}) => {
  await open(page, 'texts');
  await textBox(page, 'Name').fill('Meera');
  await control.addRule({ action: 'DEV__FORM', status: 500 });
  await send(page).click();
  await expect.poll(() => submissions(control)).toHaveLength(1);
  await expect(send(page)).toBeEnabled();
  await control.clearRules();

  const setNetwork = (network: 'offline' | 'wifi') =>
    page.evaluate((value) => window.phone.modules.Connectivity.change({ network: value }), network);
  await setNetwork('offline');
  await send(page).click();
  await expect(send(page)).toBeEnabled();
  expect(await submissions(control)).toHaveLength(1);
  await setNetwork('wifi');
  await expect(textBox(page, 'Name')).toHaveValue('Meera');
  await send(page).click();
  await expect(received(page)).toContainText('"name":"Meera"');
});

test('the button follows the boxes of a consent, and what they show is sent', async ({ page }) => {
  await open(page, 'consents');
  const consentData = page.getByText('consentData:');
  const samples = [
    { button: 0, sent: '{"consent":true}' },
    { button: 1, tick: 'I agree', sent: '{"consent":true}' },
    { button: 2, tick: 'I have read the rules', sent: '"isChecked":true,"mondatory":true' },
    { button: 3, sent: '{"consent":true}' },
  ];
  for (const { button, tick, sent } of samples) {
    const sendThis = send(page).nth(button);
    if (tick) {
      await expect(sendThis).toBeDisabled();
      await box(page, tick).click();
      await expect(sendThis).toBeEnabled();
      await box(page, tick).click();
      await expect(sendThis).toBeDisabled();
      await box(page, tick).click();
    }
    await sendThis.click();
    await expect(consentData).toContainText(sent);
    await pressBack(page);
    await expect(consentData).toBeHidden();
  }
});

test('a submit area below the page keeps its ticks, and the form waits for a change', async ({
  page,
  control,
}) => {
  await open(page, 'sticky');
  await expect(send(page)).toBeInViewport();
  await box(page, 'I agree').click();
  await page.getByText('Terms').click();
  await expect(page.getByText('Bill paid')).toBeInViewport();
  await expect(send(page)).toBeHidden();
  await pressBack(page);
  await expect(box(page, 'I agree')).toBeChecked();
  await expect(send(page)).toBeEnabled();
  expect(await submissions(control)).toEqual([]);
  await send(page).click();
  await expect(received(page)).toContainText('"name":"Meera Iyer","terms":true');
});

test('a form that changes keeps what was typed and asks for its new fields', async ({ page }) => {
  await open(page, 'changing');
  await textBox(page, 'Name').fill('Meera');
  await textBox(page, 'PAN').fill('ABCDE1234F');
  await expect(send(page)).toBeEnabled();
  await expect(async () => {
    await page.mouse.move(180, 160);
    await page.mouse.down();
    await page.mouse.move(180, 450, { steps: 10 });
    await page.mouse.up();
    await expect(textBox(page, 'City')).toBeVisible({ timeout: 2000 });
  }).toPass();
  await expect(textBox(page, 'Name')).toHaveValue('Meera');
  await expect(send(page)).toBeDisabled();
  await textBox(page, 'City').fill('Pune');
  await send(page).click();
  await expect(received(page)).toHaveText('formData: {"name":"Meera","city":"Pune"}');
});
