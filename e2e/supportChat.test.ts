import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { ASHA, callsOf, KABIR, openProfile, pressBack, tap } from './page.ts';

const QUESTION = 'Where is my money?';
const chat = (page: Page) => page.getByRole('dialog', { name: 'Support chat' });
const conversation = (page: Page) => chat(page).getByRole('list', { name: 'Conversation' });

async function closeHelp(page: Page) {
  await pressBack(page);
  await expect(chat(page)).toBeHidden();
}

/** Signs out and signs another user in, beginning and ending in the help that the profile opens. */
async function changeUser(page: Page, number: string) {
  await closeHelp(page);
  await tap(page, 'Log out');
  await tap(page, `Continue as ${number}`);
  await openProfile(page);
  await tap(page, 'Help');
}

test('a user finds their conversation with support again, and nobody else sees it', async ({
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

  await changeUser(page, KABIR);
  await expect(conversation(page)).toHaveText('');
  await changeUser(page, ASHA);
  await expect(conversation(page)).toHaveText(QUESTION);
  expect(await callsOf(control, 'KVCX__RESTORE_USER')).toHaveLength(1);
});
