/*
 * Checks the scanner page against a simulated camera, the browser's own camera and the photos of
 * the phone. The tests change the camera module's state through window.phone, press the buttons of
 * the page, and read back its reports and which devices are still on. The last one works from the
 * panel, which holds the app in a frame.
 */
import type { Page } from '@playwright/test';
import type { Phone } from '../src/native/simulated/phone.ts';
import { expect, test } from './fixtures.ts';
import { press } from './page.ts';

type CameraState = Phone['modules']['QRScannerModule']['state'];

const CODE = 'upi://pay?pa=shop@kavora';

const change = (page: Page, state: Partial<CameraState>) =>
  page.evaluate((patch) => window.phone.modules.QRScannerModule.change(patch), state);
/**
 * Gives the number of open cameras and whether the torch is on, so [0, false] means that all is
 * off.
 */
const lights = (page: Page) =>
  page.evaluate(() => {
    const { liveCameras, isTorchOn } = window.phone.modules.QRScannerModule.state;
    return [liveCameras, isTorchOn];
  });

test('the camera reports a code once, and is off while it is paused', async ({ page }) => {
  await page.goto('/app/?gallery=scanner');
  await expect(page.getByText('Live', { exact: true })).toBeVisible();
  const report = page.getByText(`CAMERA: ${CODE}`);
  await change(page, { inView: 'code', code: CODE });
  await expect(report).toBeVisible();

  await press(page, 'Torch');
  await expect.poll(() => lights(page)).toEqual([1, true]);
  await press(page, 'Pause');
  await expect(page.getByText('Torch off')).toBeVisible();
  expect(await lights(page)).toEqual([0, false]);
  // The code has been in view since it was set, yet there is one report.
  await expect(report).toHaveCount(1);

  await press(page, 'Resume');
  // A pause ends the memory of the last code, so the same code is reported again after it.
  await expect(report).toHaveCount(2);
});

test('a camera that the browser opens only after the pause is closed at once', async ({ page }) => {
  await page.goto('/app/?gallery=scanner');
  await expect(page.getByText('Live', { exact: true })).toBeVisible();
  await page.evaluate(() => {
    // A canvas gives a real stream without a camera, and its track shows later whether it was
    // stopped.
    const stream = document.createElement('canvas').captureStream();
    // The browser's answer stays open until the test calls answer(). Both are kept on window, as
    // later calls into the page can't reach these variables.
    const late = new Promise<MediaStream>((resolve) => {
      Object.assign(window, { stream, answer: () => resolve(stream) });
    });
    navigator.mediaDevices.getUserMedia = () => late;
  });
  await change(page, { inView: 'computerCamera' });
  await expect(page.getByText('Dark', { exact: true })).toBeVisible();
  // The order matters: the pause comes while the request for the camera is still open, and the
  // stream arrives after it.
  await press(page, 'Pause');
  await page.evaluate(() => (window as unknown as { answer: () => void }).answer());
  const trackStates = () =>
    page.evaluate(() =>
      (window as unknown as { stream: MediaStream }).stream
        .getTracks()
        .map(({ readyState }) => readyState),
    );
  // The late stream has to be stopped, not just ignored, or the camera would stay on behind a
  // paused page.
  await expect.poll(trackStates).toEqual(['ended']);
  expect(await lights(page)).toEqual([0, false]);
});

test('photos and files that the panel adds can be picked in the app', async ({ page }) => {
  await page.setViewportSize({ width: 1400, height: 900 });
  await page.goto('/');
  const app = page.frameLocator('#app');
  // This loads the frame alone and leaves the panel as it is. Replacing the address adds no entry
  // to the browser's history.
  const reopen = () =>
    page.evaluate(() =>
      document.querySelector('iframe')?.contentWindow?.location.replace('/app/?gallery=scanner'),
    );
  await reopen();
  await expect(app.getByText('Live', { exact: true })).toBeVisible();
  await page.getByLabel('Text of a new code').fill(CODE);
  await press(page, 'Add a code');
  await press(page, 'Add a PDF');
  await expect(page.getByText('2 photos')).toBeVisible();
  // The app must still find the photos after a restart.
  await reopen();
  await expect(app.getByText('Live', { exact: true })).toBeVisible();

  const pick = async (name: string) => {
    await app.getByRole('button', { name: 'Photos' }).click();
    await app.getByRole('dialog', { name: 'Photos' }).getByRole('button', { name }).click();
  };
  await pick(CODE);
  await expect(app.getByText(`GALLERY: ${CODE}`)).toBeVisible();
  // A file without a code can be picked as well, and the app has to say so.
  await pick('Bill.pdf');
  await expect(app.getByText('No payment code')).toBeVisible();
  await app.getByRole('button', { name: 'Photos' }).click();
  // This button belongs to the panel, not to the app in the frame. It closes the open dialog,
  // which counts as choosing nothing.
  await press(page, 'Back');
  await expect(app.getByText('Nothing chosen')).toBeVisible();
});
