import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import { callsOf, holdAnswers, pressBack, setNetwork } from './page.ts';
import { dragMouse } from './touch.ts';

const open = (page: Page, form: string) => page.goto(`/app/?page=/dev/forms/${form}`);
const textBox = (page: Page, name: string) => page.getByRole('textbox', { name });
const box = (page: Page, name: string) => page.getByRole('checkbox', { name });
const send = (page: Page) => page.getByRole('button', { name: 'Send' });
const received = (page: Page) => page.getByText('formData:');

/** The request ids of all forms that were sent. A repetition after a failure has the same id. */
const submissions = async (control: BackendControl) => [
  ...new Set((await callsOf(control, 'DEV__FORM')).map(({ id }) => id)),
];

test('each refusal of the server is shown at its field until the value changes', async ({
  page,
}) => {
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

test('a form is sent once, however often the user taps while the answer is under way', async ({
  page,
  control,
}) => {
  await open(page, 'texts');
  await textBox(page, 'Name').fill('Meera');
  const letAnswerCome = await holdAnswers(page, 'DEV__FORM');
  await send(page).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  await expect(send(page)).toHaveAttribute('aria-busy', 'true');
  const { x, y } = (await send(page).boundingBox()) ?? { x: 0, y: 0 };
  await page.mouse.click(x + 50, y + 20);
  // The user goes on tapping while the next page slides in.
  const arrival = letAnswerCome();
  while (await received(page).isHidden()) {
    await page.mouse.click(x + 50, y + 20);
  }
  await arrival;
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

  await setNetwork(page, 'offline');
  await send(page).click();
  await expect(send(page)).toBeEnabled();
  expect(await submissions(control)).toHaveLength(1);
  await setNetwork(page, 'wifi');
  await expect(textBox(page, 'Name')).toHaveValue('Meera');
  await send(page).click();
  await expect(received(page)).toContainText('"name":"Meera"');
});

test('a form can be sent once the consent that it needs is ticked, and sends the consent', async ({
  page,
}) => {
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

test('the submit area at the bottom keeps its ticks while the user reads the terms', async ({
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

test('a form that gets other fields keeps what was typed, and wants the new ones filled in', async ({
  page,
}) => {
  await open(page, 'changing');
  await textBox(page, 'Name').fill('Meera');
  await textBox(page, 'PAN').fill('ABCDE1234F');
  await expect(send(page)).toBeEnabled();
  await expect(async () => {
    await dragMouse(page, { x: 180, y: 160 }, { y: 290 }, { steps: 10 });
    await expect(textBox(page, 'City')).toBeVisible({ timeout: 2000 });
  }).toPass();
  await expect(textBox(page, 'Name')).toHaveValue('Meera');
  await expect(send(page)).toBeDisabled();
  await textBox(page, 'City').fill('Pune');
  await send(page).click();
  await expect(received(page)).toHaveText('formData: {"name":"Meera","city":"Pune"}');
});
