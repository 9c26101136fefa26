/** Times the search for a payee among 3,000 contacts. */
import type { Browser, Page } from '@playwright/test';
import {
  checkAim,
  loadPage,
  longestTaskToEnd,
  undisturbed,
  ms,
  openPage,
  press,
  timeKey,
} from './page.ts';

const CONTACTS = 3_000;
/**
 * One more than is judged: the first letter is only printed, which leaves 30.
 */
const LETTERS = 31;

const lastText = {
  pages: 'Invite without cards',
  contacts: 'Land Office',
  /** A contact that typing the letter finds. */
  found: 'Zara Joshi',
};

/**
 * The order matters: `window.phone` exists only after the page has loaded, and the phone book has
 * to be full before the press opens the list of contacts.
 */
export async function timeContacts(browser: Browser, appOrigin: string): Promise<void> {
  const { page } = await openPage(browser);
  await loadPage(page, `${appOrigin}/app/?page=/dev/contacts&alone`, lastText.pages);
  await fillPhoneBook(page);
  await press(page, 'Pay a contact');
  await page.evaluate((wanted) => window.paintedAt(wanted), lastText.contacts);
  await page.waitForTimeout(1000);
  await timeLetters(page);
  checkAim(
    `longest task while ${CONTACTS} contacts are scrolled to their end, ms`,
    await longestTaskToEnd(page),
    260,
  );
  await page.context().close();
}

async function fillPhoneBook(page: Page): Promise<void> {
  await page.evaluate((size) => {
    const { ContactsModule, Permissions } = window.phone.modules;
    const granted = { 'android.permission.READ_CONTACTS': 'granted' } as const;
    // The earlier results are spread first, so that other permissions keep theirs.
    Permissions.change({ results: { ...Permissions.state.results, ...granted } });
    ContactsModule.change({ size });
  }, CONTACTS);
}

/**
 * Each round deletes its letter and waits until the unfiltered list is painted again. Every key
 * press therefore starts from the full list, and "Zara Joshi" can't be left over from the round
 * before.
 */
async function timeLetters(page: Page): Promise<void> {
  const times: number[] = [];
  for (let letter = 0; letter < LETTERS; letter += 1) {
    times.push(await timeKey(page, 'z', lastText.found));
    await page.keyboard.press('Backspace');
    await page.evaluate((wanted) => window.paintedAt(wanted), lastText.contacts);
    // People press keys at random moments between two frames.
    await page.waitForTimeout(200 + Math.random() * 40);
  }
  // The first letter may include work that later ones don't repeat, so it stays out of the judged
  // times.
  const [first = NaN, ...later] = times;
  console.log(`first letter typed among ${CONTACTS} contacts: ${ms(first)}`);
  checkAim(
    `letter typed in the search of ${CONTACTS} contacts until its results are painted, ms`,
    undisturbed(later),
    95,
  );
}
