import decodeQR from 'qr/decode.js';
import sharp from 'sharp';
import { expect, test } from './fixtures.ts';
import { press, sees, takeSharedPicture } from './page.ts';

test('the user’s own code can be shared several times, and the picture can be scanned', async ({
  page,
}) => {
  await page.goto('/app/?page=/upi/my_qr?amount=250');
  for (let times = 0; times < 2; times++) {
    await press(page, 'Share QR code');
    const code = await readCode(await takeSharedPicture(page));
    expect(code).toBe('upi://pay?pa=9000000001@kavora&pn=Asha%20Rao&am=250.00');
  }
});

test.describe('copying the UPI ID', () => {
  test.use({ permissions: ['clipboard-read', 'clipboard-write'] });

  for (const [system, message] of [
    ['android', 'Copied: 9000000001@kavora'],
    ['ios', 'Text Copied'],
  ] as const) {
    test(`fills the clipboard and says so on ${system}`, async ({ page }) => {
      await page.goto(`/app/?page=/upi/my_qr&system=${system}`);
      await press(page, 'Copy 9000000001@kavora');
      await sees(page, message);
      const copied = await page.evaluate(() => navigator.clipboard.readText());
      expect(copied).toBe('9000000001@kavora');
    });
  }
});

test('on iOS the app offers the settings if it may not save photos', async ({ page }) => {
  await page.goto('/app/?page=/upi/my_qr&system=ios');
  const download = page.getByRole('button', { name: 'Download QR code' });
  await expect(download).toBeVisible();
  await page.evaluate(() =>
    window.phone.modules.Permissions.change({
      results: { 'ios.permission.PHOTO_LIBRARY': 'blocked' },
    }),
  );
  await download.click();
  const settings = page.getByRole('button', { name: 'Open settings' });
  await expect(settings).toBeInViewport();
  await page.getByRole('button', { name: 'Close' }).click({ position: { x: 100, y: 100 } });
  await expect(settings).toBeHidden();
  await expect(download).toBeVisible();
});

async function readCode(picture: Buffer): Promise<string> {
  const { data, info } = await sharp(picture)
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  return decodeQR({ width: info.width, height: info.height, data }, { effort: Infinity });
}
