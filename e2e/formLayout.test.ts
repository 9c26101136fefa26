/*
 * Measures forms with very long texts to see that nothing is covered, cut off or squeezed. Each
 * test builds its own form with the builders of the backend, and `open` makes the backend answer
 * with it. The positions then come from `edges`, and are compared with each other rather than with
 * fixed numbers, except for the width of one icon.
 */
import type { Locator, Page } from '@playwright/test';
import { checkbox, formSlot, submitButton, textBox } from '../backend/builders/form.ts';
import { page as pageOf } from '../backend/builders/page.ts';
import type { BackendControl } from '../backend/control/createControl.ts';
import type {
  DropdownFieldValue,
  FormFieldValue,
  FormWidgetData,
  OtpFieldData,
} from '../src/network/wire/form.ts';
import { expect, test } from './fixtures.ts';

const consent = 'I have read the loan agreement and the list of fees, and allow a credit report';
const terms = { value: { text: 'Terms and conditions of the loan' }, action: { type: 'NONE' } };

/**
 * The rule has to be in place before the app asks for the page. `options` carries what belongs to
 * the form as a whole, such as its submit area.
 */
async function open(
  page: Page,
  control: BackendControl,
  fields: FormFieldValue[],
  options?: FormWidgetData,
) {
  const slots = [formSlot('long', fields, options)];
  const envelope = { RESPONSE: pageOf({ pn: 'Form', pgid: 'form' }, slots) };
  await control.addRule({ page: '/form', envelope });
  await page.goto('/app/?page=/form');
}

/**
 * A view without a box counts as zero everywhere, so a test should know that the view is visible
 * before it compares.
 */
async function edges(view: Locator) {
  const { y, width, height } = (await view.boundingBox()) ?? { y: 0, width: 0, height: 0 };
  return { top: y, bottom: y + height, width };
}

test('a tall submit area covers neither the last field nor its own texts', async ({
  page,
  control,
}) => {
  const fields = Array.from({ length: 9 }, (_, index) => textBox(`box${index}`, `Box ${index}`));
  // The same long consent is used twice below, which makes the sticky submit area tall.
  const box = { value: checkbox('terms', consent, { multipleActionText: [terms] }) };
  await open(page, control, fields, {
    submitButton: submitButton({
      sticky: true,
      consent: { consentType: 'MULTI_CHECKBOX', checkboxFields: [box, box] },
    }),
  });
  const [text, link] = [page.getByText(consent).first(), page.getByText(terms.value.text).first()];
  await expect(text).toBeVisible();
  // The link has to begin at or below the end of the consent text, so the two do not overlap.
  expect((await edges(link)).top).toBeGreaterThanOrEqual((await edges(text)).bottom);

  const last = page.getByRole('textbox', { name: 'Box 8' });
  // Scrolling takes a moment, so the scroll and the comparison are repeated together until the
  // last field ends above the consent.
  await expect(async () => {
    await page.mouse.move(180, 200);
    await page.mouse.wheel(0, 2000);
    expect((await edges(last)).bottom).toBeLessThanOrEqual((await edges(text)).top);
  }).toPass();
});

test('eight code boxes and long names of banks fit the screen', async ({ page, control }) => {
  const title = 'State Bank of Bikaner and Jaipur Cooperative';
  const subtitle = { value: { text: 'Savings, ending 1234' } };
  const code: OtpFieldData = { customFieldType: 'OTP_FIELD', length: 8 };
  const banks: DropdownFieldValue = {
    formFieldType: 'DROPDOWN',
    options: ['a', 'b'].map((id) => ({ id, title, subtitle })),
    selectedOption: { id: 'a' },
  };
  // Both fields share the same banks, once as cards in two columns and once as a list that opens.
  // Each has its own place where a long name could take too much room.
  const fields: DropdownFieldValue[] = [
    { ...banks, name: 'cards', viewType: 'RICH', gridViewInfo: { columns: 2 } },
    { ...banks, name: 'list', label: 'Bank', displayType: 'DROPDOWN', inputType: 'FLAT_INPUT' },
  ];
  await open(page, control, [
    { formFieldType: 'CUSTOM', name: 'code', customFieldData: code },
    ...fields,
  ]);
  // A ratio of 1 asks for the whole box. The eighth is the last, so it would be the first to leave
  // the screen.
  await expect(page.getByLabel('Digit 8 of 8')).toBeInViewport({ ratio: 1 });

  const card = page.locator('#cards').getByRole('radio').first();
  const lastText = card.getByText(subtitle.value.text);
  // The subtitle is the lowest text of the card, and a title of several lines must not push it
  // out.
  expect((await edges(lastText)).bottom).toBeLessThan((await edges(card)).bottom);

  await page.getByRole('button', { name: /^Bank/ }).click();
  const tick = page.locator('#list').getByRole('radio').first().locator('svg');
  // The long name beside the tick must not make it narrower than 24 pixels.
  expect((await edges(tick)).width).toBe(24);
});
