import decodeQR from 'qr/decode.js';
import sharp from 'sharp';
import { expect, test } from './fixtures.ts';

test('what is shared of the own code can be read, as often as it is shared', async ({ page }) => {
  await page.goto('/app/?page=/upi/my_qr?amount=250');
  const sheet = page.getByRole('dialog', { name: 'Share sheet' });
  for (let times = 0; times < 2; times++) {
    await page.getByRole('button', { name: 'Share QR code' }).click();
    const address = (await sheet.getByAltText('Picture').getAttribute('src')) ?? '';
    expect(await readCode(address)).toBe('upi://pay?pa=9000000001@kavora&pn=Asha%20Rao&am=250.00');
    await sheet.getByRole('button', { name: 'Close' }).click();
  }
});

test('iOS leads to its settings when photos are blocked', async ({ page }) => {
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

async function readCode(address: string): Promise<string> {
  const picture = Buffer.from(address.split(',')[1] ?? '', 'base64');
  const { data, info } = await sharp(picture)
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  return decodeQR({ width: info.width, height: info.height, data }, { effort: Infinity });
}
