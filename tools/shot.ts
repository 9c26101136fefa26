/**
 * Saves a screenshot of a page of the running server. The window is as wide as a phone unless a
 * width is given: `npm run shot -- /app/ out.png`, `npm run shot -- / panel.png 1280`
 */
import { chromium } from '@playwright/test';
import { chromiumPath } from './chromiumPath.ts';

const [path = '/app/', file = 'shot.png', width = '360'] = process.argv.slice(2);
const origin = process.env.ORIGIN ?? `http://localhost:${process.env.PORT ?? 3000}`;

const browser = await chromium.launch({ executablePath: await chromiumPath() });
const page = await browser.newPage({
  viewport: { width: Number(width), height: 780 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'en-IN',
  timezoneId: 'Asia/Kolkata',
});
page.on('console', (message) => console.log(`${message.type()}: ${message.text()}`));
page.on('pageerror', (error) => console.error(error));
await page.goto(new URL(path, origin).href, { waitUntil: 'networkidle' });
// On a busy machine the network can be idle before the app has drawn anything, so wait for a text.
await Promise.all(page.frames().map((frame) => frame.waitForFunction(hasText)));
await page.screenshot({ path: file });
await browser.close();

/**
 * Whether any text is visible. Hidden texts don't count, since the app also draws texts that it
 * doesn't show yet.
 */
function hasText(): boolean {
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const { parentElement, textContent } = texts.currentNode;
    const isHidden =
      !parentElement?.checkVisibility() || parentElement.closest('[aria-hidden=true]');
    if (textContent?.trim() && !isHidden) {
      return true;
    }
  }
  return false;
}
