import { expect, test } from './fixtures.ts';

test('a page seen before comes from the database after a restart', async ({ page, control }) => {
  /** Starts the app anew, opens the page, and tells how often the backend was asked for it. */
  async function openAfterRestart(): Promise<number> {
    await control.clearRequests();
    await page.goto('/app/');
    await page.getByText('Two pages').click();
    await expect(page.getByText('Most bills are paid within a few seconds.')).toBeVisible();
    const bodies = (await control.requests()).map(({ body }) => JSON.stringify(body) ?? '');
    return bodies.filter((body) => body.includes('"pageUri":"/demo/one')).length;
  }

  expect(await openAfterRestart()).toBe(1);
  // A restart can come before the page is stored: then the next one finds it.
  await expect.poll(openAfterRestart).toBe(0);
});
