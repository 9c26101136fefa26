/*
 * Follows the back key from a gift to the rewards, to home, and to the question before the app
 * exits, starting once while the gift is still opening and once after it has opened.
 */
import { test } from './fixtures.ts';
import { ASHA, pressBack, sees, signIn, tap } from './page.ts';

for (const [gift, sight] of [
  ['a gift that is being opened', 'Opening your gift'],
  ['an opened gift', 'Go to home'],
] as const) {
  test(`from ${gift}, the back key leads to the rewards, and from there home`, async ({ page }) => {
    await signIn(page, ASHA);
    await tap(page, 'Rewards');
    await tap(page, 'Open your gift');
    // This sight decides the moment of the first back key.
    await sees(page, sight);
    await pressBack(page);
    await sees(page, 'Pay a contact');
    await sees(page, 'Your rewards');
    await pressBack(page);
    await sees(page, 'Hello, Asha');
    await pressBack(page);
    await sees(page, 'Confirm to Exit App');
  });
}
