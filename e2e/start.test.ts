import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { holdAnswers } from './page.ts';
import { storedTexts } from './storedTexts.ts';

const fact = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const eventNames = (page: Page) => page.evaluate(() => window.phone.events.map(({ name }) => name));

test('the app follows the changes of its phone, and remembers a refused permission', async ({
  page,
}) => {
  await page.goto('/app/?phone');
  await expect(fact(page, 'Connection')).toHaveText('online, wifi');
  await expect(fact(page, 'SIM cards')).toContainText('AIRTEL');

  await page.evaluate(() => {
    const { Connectivity, DeviceModule, AppStateMonitor, Permissions } = window.phone.modules;
    Connectivity.change({ network: 'offline' });
    DeviceModule.change({ sims: [] });
    AppStateMonitor.change({ place: 'background' });
    Permissions.change({ answers: { 'android.permission.CAMERA': 'denied' } });
  });
  await expect(fact(page, 'Connection')).toHaveText('offline');
  await expect(fact(page, 'SIM cards')).toHaveText('none');
  await expect(fact(page, 'App')).toHaveText('in the background');

  const ask = page.getByRole('button', { name: 'Allow the camera' });
  await ask.click();
  await expect.poll(() => storedDenials(page)).toEqual([1]);
  await page.reload();
  await expect(fact(page, 'Camera')).toHaveText('not allowed');
  expect(await storedDenials(page)).toEqual([1]);
});

test('the app uses built-in settings until it has fetched others, which it keeps for the next start', async ({
  page,
  control,
}) => {
  const text = fact(page, 'Weak-network text');
  await control.setRemoteConfig({ weakConnectionWidgetText: 'Slow today' });
  const letSettingsCome = await holdAnswers(page, '/dev/remote-config');
  await page.goto('/app/?phone');
  await expect(text).toHaveText('Weak network! Transactions might fail');
  await letSettingsCome();
  await expect(text).toHaveText('Slow today');
  await expect.poll(() => eventNames(page)).toContain('FB_REMOTE_CONFIG_FETCH');

  // Soon after a fetch, a restart uses the settings that the phone has kept, unless the panel
  // changes one.
  await control.setRemoteConfig({ weakConnectionWidgetText: 'Slower' });
  await page.reload();
  await expect.poll(() => eventNames(page)).toContain('FB_REMOTE_CONFIG_FETCH');
  await expect(text).toHaveText('Slow today');

  await page.evaluate(() =>
    window.phone.modules.FirebaseRemoteConfig.change({
      overrides: { weakConnectionWidgetText: 'From the panel' },
    }),
  );
  await page.reload();
  await expect(text).toHaveText('From the panel');
});

test('the app can be started as on iOS', async ({ page }) => {
  await page.goto('/app/?phone&system=ios');
  await expect(fact(page, 'System')).toHaveText('ios');
  await expect.poll(() => eventNames(page)).toContain('FB_REMOTE_CONFIG_FETCH');
});

test('a secret is never stored in the clear', async ({ page }) => {
  await page.goto('/app/?phone');
  const secret = await page.evaluate(async () => {
    const storage = window.phone.findModule('SecureStorage') as {
      set: (service: string, username: string, secret: string) => Promise<void>;
      get: (service: string) => Promise<{ secret: string } | null>;
    };
    await storage.set('KvMpinPerm', 'KvMpinPerm', '7351924680');
    return (await storage.get('KvMpinPerm'))?.secret;
  });
  expect(secret).toBe('7351924680');
  expect(Object.values(await storedTexts(page)).join()).not.toContain(secret);
});

/** How often the user may still be asked for each permission that the app has asked for. */
function storedDenials(page: Page): Promise<number[]> {
  return page.evaluate(() => {
    const list = JSON.parse(localStorage.getItem('permissions') ?? '[]') as {
      permissionDenialCount: number;
    }[];
    return list.map(({ permissionDenialCount }) => permissionDenialCount);
  });
}
