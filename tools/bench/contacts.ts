/** Times the search for a payee among 3,000 contacts. */
import type { Browser, Page } from '@playwright/test';
import { checkAim, loadPage, measuredSince, median, ms, openPage, press, timeKey } from './page.ts';

const CONTACTS = 3_000;
const LETTERS = 31;
/** Scrolling speed in points per second. */
const SPEED = 19_000;

const lastText = {
  pages: 'Invite without cards',
  contacts: 'Land Office',
  /** A contact that typing the letter finds. */
  found: 'Zara Joshi',
  /** The last contact of all. */
  end: '+91 89426 79049',
};

export async function timeContacts(browser: Browser, appOrigin: string): Promise<void> {
  const { page } = await openPage(browser);
  await loadPage(page, `${appOrigin}/app/?page=/dev/contacts&alone`, lastText.pages);
  await fillPhoneBook(page);
  await press(page, 'Pay a contact');
  await page.evaluate((wanted) => window.paintedAt(wanted), lastText.contacts);
  await page.waitForTimeout(1000);
  await timeLetters(page);
  await timeScroll(page);
  await page.context().close();
}

async function fillPhoneBook(page: Page): Promise<void> {
  await page.evaluate((size) => {
    const { ContactsModule, Permissions } = window.phone.modules;
    const granted = { 'android.permission.READ_CONTACTS': 'granted' } as const;
    Permissions.change({ results: { ...Permissions.state.results, ...granted } });
    ContactsModule.change({ size });
  }, CONTACTS);
}

async function timeLetters(page: Page): Promise<void> {
  const times: number[] = [];
  for (let letter = 0; letter < LETTERS; letter += 1) {
    times.push(await timeKey(page, 'z', lastText.found));
    await page.keyboard.press('Backspace');
    await page.evaluate((wanted) => window.paintedAt(wanted), lastText.contacts);
    // People press keys at random moments between two frames.
    await page.waitForTimeout(200 + Math.random() * 40);
  }
  const [first = NaN, ...later] = times;
  console.log(`first letter typed among ${CONTACTS} contacts: ${ms(first)}`);
  checkAim('letter typed until the contacts that it finds are painted, ms', median(later), 50);
}

async function timeScroll(page: Page): Promise<void> {
  const start = await page.evaluate(() => performance.now());
  await scrollTo(page, lastText.end);
  const tasks = await measuredSince(page, start, 'longtask');
  checkAim('longest task while they are scrolled to their end, ms', Math.max(0, ...tasks), 200);
}

/** Scrolls down until the text is painted. The list grows on the way. */
function scrollTo(page: Page, text: string): Promise<void> {
  return page.evaluate(
    async ([wanted, speed]) => {
      const isScrolled = (view: Element) => getComputedStyle(view).overflowY === 'auto';
      let list = document.elementFromPoint(180, 400)!;
      while (!isScrolled(list)) {
        list = list.parentElement!;
      }
      let isThere = false;
      const arrival = window.paintedAt(wanted).finally(() => (isThere = true));
      let last = await new Promise(requestAnimationFrame);
      while (!isThere) {
        const time = await new Promise(requestAnimationFrame);
        list.scrollTop += ((time - last) * speed) / 1000;
        last = time;
      }
      await arrival;
    },
    [text, SPEED] as const,
  );
}
