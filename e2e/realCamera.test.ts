/*
 * Scans a QR code through the browser's own camera interface instead of a simulated scanner
 * picture. The browser is launched with a fake camera that plays a film from a path, and the test
 * writes that film before the page opens the camera.
 */
import { rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { encodeQR } from 'qr';
import { chromiumPath } from '../tools/chromiumPath.ts';
import { expect, test } from './fixtures.ts';

const CODE = 'upi://pay?pa=shop@kavora';
/**
 * The process ID keeps workers that run at the same time from overwriting each other's film.
 */
const film = join(tmpdir(), `camera-${process.pid}.y4m`);

test.use({
  launchOptions: async ({}, use) =>
    use({
      executablePath: await chromiumPath(),
      args: [
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
        `--use-file-for-fake-video-capture=${film}`,
      ],
    }),
});

test.afterAll(() => rmSync(film, { force: true }));

test('the computer’s own camera can scan a code', async ({ page }) => {
  writeFileSync(film, filmOf(CODE));
  await page.goto('/app/?gallery=scanner');
  await page.evaluate(() =>
    window.phone.modules.QRScannerModule.change({ inView: 'computerCamera' }),
  );
  await expect(page.getByText(`CAMERA: ${CODE}`)).toBeVisible();
});

/** A film with a single frame, which the browser uses as the picture of its camera. */
function filmOf(code: string): Buffer {
  // At 10 pixels per module, a height of 480 has room for 48 rows, including the border of 4 on
  // either side.
  const [width, height, scale] = [640, 480, 10];
  const modules = encodeQR(code, 'raw', { border: 4 });
  const grey = Buffer.alloc(width * height, 255);
  modules.forEach((line, row) =>
    line.forEach((isDark, column) => {
      for (let y = 0; isDark && y < scale; y += 1) {
        // For row 5, column 7 and y = 0 this is 50 * 640 + 70 = 32070, and the 10 bytes from there
        // turn black.
        const start = (row * scale + y) * width + column * scale;
        grey.fill(0, start, start + scale);
      }
    }),
  );
  // In 4:2:0, each of the two colour planes has a quarter of the pixels, together 153600 bytes.
  // The value 128 means no colour.
  const colour = Buffer.alloc((width * height) / 2, 128);
  const header = `YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\nFRAME\n`;
  return Buffer.concat([Buffer.from(header), grey, colour]);
}
