import { test } from './fixtures.ts';
import { ASHA, pressBack, sees, signIn } from './page.ts';

/**
 * The milliseconds after which each launch is killed. Together they reach from the first script to
 * the landing. No event of the app can replace them: the app has to survive its end between any two
 * events.
 */
const moments = Array.from({ length: 16 }, (_, step) => step * 60);

test('an app that was killed at any moment of its launch starts normally afterwards', async ({
  page,
}) => {
  await signIn(page, ASHA);
  await sees(page, 'Hello, Asha');

  // The phone forgets a link once the app has read it, but here each start has to come from a link.
  await page.addInitScript(() => {
    localStorage.setItem('phone/AppLinks', '{"opening":"kavora://app/demo/one"}');
  });
  for (const moment of moments) {
    await page.goto('/app/', { waitUntil: 'commit' });
    await page.waitForTimeout(moment);
  }
  await page.goto('/app/');
  await sees(page, 'Most bills are paid within a few seconds.');
  await pressBack(page);
  await sees(page, 'Hello, Asha');
  await pressBack(page);
  await sees(page, 'Exit?');
});
