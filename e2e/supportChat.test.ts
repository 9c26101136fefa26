import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { callsOf, openProfile, pressBack, tap } from './paying.ts';

const QUESTION = 'Where is my money?';
const chat = (page: Page) => page.getByRole('dialog', { name: 'Support chat' });
const conversation = (page: Page) => chat(page).getByRole('list', { name: 'Conversation' });

async function closeHelp(page: Page) {
  await pressBack(page);
  await expect(chat(page)).toBeHidden();
}

/** From a page with "Help" on it. */
async function changeUser(page: Page, number: string) {
  await closeHelp(page);
  await tap(page, 'Log out');
  await tap(page, `Continue as ${number}`);
  await openProfile(page);
  await tap(page, 'Help');
}

test('help finds the conversation of its user again, and shows it to nobody else', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/services');
  await tap(page, 'All topics');
  await closeHelp(page);
  await tap(page, 'Help with payments');
  await chat(page).getByLabel('Message').fill(QUESTION);
  await chat(page).getByRole('button', { name: 'Send' }).tap();
  await expect(conversation(page)).toHaveText(QUESTION);
  await closeHelp(page);
  await tap(page, 'Profile');
  await tap(page, 'Help');
  await expect(conversation(page)).toHaveText(QUESTION);

  await changeUser(page, '9000000002');
  await expect(conversation(page)).toHaveText('');
  await changeUser(page, '9000000001');
  await expect(conversation(page)).toHaveText(QUESTION);
  expect(await callsOf(control, 'KVCX__RESTORE_USER')).toHaveLength(1);
});
