import { expect, test } from './fixtures.ts';

/** Milliseconds after which a launch is killed: from the first script to the landing. */
const moments = Array.from({ length: 16 }, (_, step) => step * 60);

test('killed at any moment of its launch, the app starts as if nothing had happened', async ({
  page,
}) => {
  const sees = (text: string) =>
    expect(page.getByText(text, { exact: true }).last()).toBeInViewport();
  await page.goto('/app/');
  await page.getByText('Continue as 9000000001').click();
  await sees('Hello, Asha');

  // The phone forgets a link once the app has read it; here each start comes from one.
  await page.addInitScript(() => {
    localStorage.setItem('phone/AppLinks', '{"opening":"kavora://app/demo/one"}');
  });
  for (const moment of moments) {
    await page.goto('/app/', { waitUntil: 'commit' });
    await page.waitForTimeout(moment);
  }
  await page.goto('/app/');
  await sees('Most bills are paid within a few seconds.');
  await page.evaluate(() => window.phone.pressBack());
  await sees('Hello, Asha');
  await page.evaluate(() => window.phone.pressBack());
  await sees('Exit?');
});
