import { test } from './fixtures.ts';
import { ASHA, pressBack, sees, signIn, tap } from './page.ts';

test('from an opened gift, the back key leads to the rewards, and from there home', async ({
  page,
}) => {
  await signIn(page, ASHA);
  await tap(page, 'Rewards');
  await tap(page, 'Open your gift');
  await sees(page, 'Go to home');
  await pressBack(page);
  await sees(page, 'Pay a contact');
  await sees(page, 'Your rewards');
  await pressBack(page);
  await sees(page, 'Hello, Asha');
  await pressBack(page);
  await sees(page, 'Confirm to Exit App');
});
