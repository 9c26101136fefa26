import { test as base } from '@playwright/test';
import { createControl, type BackendControl } from '../backend/control/createControl.ts';
import { spawnBackend } from '../backend/spawnBackend.ts';
import { chromiumPath } from '../tools/chromiumPath.ts';

export { expect } from '@playwright/test';

/** The development backend of one test worker. Tests that run at the same time share nothing. */
export interface Backend {
  origin: string;
}

export const test = base.extend<{ control: BackendControl }, { backend: Backend }>({
  launchOptions: [
    async ({}, use) => use({ executablePath: await chromiumPath() }),
    { scope: 'worker' },
  ],
  backend: [
    async ({}, use) => {
      const { origin, stop } = await spawnBackend();
      await use({ origin });
      stop();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ backend }, use) => use(backend.origin),
  page: async ({ page }, use) => {
    await use(page);
    // A request that a test has delayed may still be waiting. Without this, it would fail the test.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
  /** Steers the backend. After each test the backend is reset. */
  control: [
    async ({ backend }, use) => {
      const control = createControl(backend.origin);
      await use(control);
      await control.reset();
    },
    { auto: true },
  ],
});
