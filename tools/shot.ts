/**
 * Writes a picture of a page of the running server, phone-sized unless a width is given:
 * `npm run shot -- /app/ out.png`, `npm run shot -- / panel.png 1280`
 */
import { chromium } from '@playwright/test';
import { chromiumPath } from './chromiumPath.ts';

const [path = '/app/', file = 'shot.png', width = '360'] = process.argv.slice(2);
const origin = process.env.ORIGIN ?? 'http://localhost:3000';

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
await page.screenshot({ path: file });
await browser.close();
