import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

const tap = (page: Page, name: string) => page.getByText(name, { exact: true }).last().click();
const sees = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text, { exact: true }).last()).toBeVisible();

test('what comes for a user who has left isn’t kept for the next one', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/stores');
  await tap(page, 'Allow contacts');
  await sees(page, '30 loaded');
  await tap(page, 'Who can be invited');
  await sees(page, /Ravi Menon/);
  await tap(page, 'Ask for Meera');
  await sees(page, /^Asked for: Meera Iyer/);
  await tap(page, 'Meera was paid');
  await sees(page, 'Meera Iyer, meera@kavora');

  await control.addRule({ action: 'SYNC_DATA_REQUEST', times: 1, delay: 4000 });
  const late = page.waitForResponse((answer) =>
    Boolean(answer.request().postData()?.includes('KVUPI__PHONE_TO_VPA')),
  );
  await tap(page, 'Ask for 9876500001');
  await page.evaluate(() => window.phone.pressBack());
  await tap(page, 'Profile');
  await tap(page, 'Log out');
  await tap(page, 'Continue as 9000000002');
  await late;

  await tap(page, 'Sample pages');
  await tap(page, 'Stores');
  await sees(page, 'Asked for: nobody');
  await sees(page, 'Recent payees: none');
  await tap(page, 'Who can be invited');
  await sees(page, 'Can be invited: Zoya Khan');
});
