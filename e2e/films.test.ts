/*
 * Watches the video elements of a page to see which film plays, whether it is muted and how far it
 * has come. The test lets the first film start, leaves and returns in two ways, then turns the
 * sound on and waits for the second film. At the end it compares the events that were recorded for
 * the first film.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { pressBack } from './page.ts';

/** The state of each video player on the page. */
const films = (page: Page) =>
  page.locator('video').evaluateAll((players) =>
    (players as HTMLVideoElement[]).map(({ paused, muted, currentTime, src }) => ({
      name: src.split('/').at(-1),
      isPlaying: !paused,
      isMuted: muted,
      seconds: currentTime,
    })),
  );

const playing = async (page: Page) => (await films(page)).filter(({ isPlaying }) => isPlaying);
/**
 * Gives 0 while nothing plays, so a poll for a higher number also waits for a film to start.
 */
const secondsOf = async (page: Page) => (await playing(page))[0]?.seconds ?? 0;

test('a film plays while it is in view, pauses otherwise, and is followed by the next one', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/widgets/films');
  await expect.poll(() => secondsOf(page)).toBeGreaterThan(1);
  expect(await playing(page)).toEqual([expect.objectContaining({ name: '1.mp4', isMuted: true })]);

  const ways = [
    [() => page.mouse.wheel(0, 1500), () => page.mouse.wheel(0, -1500)],
    [() => page.getByText('Two pages').click(), () => pressBack(page)],
  ] as const;
  await page.mouse.move(180, 500);
  // The place is read before leaving. On return a film has to play beyond it, after scrolling as
  // well as after visiting another page.
  for (const [leave, comeBack] of ways) {
    const before = await secondsOf(page);
    await leave();
    await expect.poll(() => playing(page)).toEqual([]);
    await comeBack();
    await expect.poll(() => secondsOf(page)).toBeGreaterThan(before);
  }

  await page.getByRole('button', { name: 'Turn the sound on' }).first().click();
  // One button turns the sound on for all films, not just for its own.
  expect((await films(page)).map(({ isMuted }) => isMuted)).not.toContain(true);
  await expect.poll(async () => (await playing(page))[0]?.name).toBe('2.mp4');
  const told = await page.evaluate(() =>
    window.phone.events.filter(
      (event) =>
        event.service === 'VurorovInsight' && JSON.stringify(event).includes('films/1.mp4'),
    ),
  );
  expect(told.map(({ name }) => name)).toEqual([
    'VIDEO_STARTED',
    'VIDEO_WATCHED',
    'VIDEO_FINISHED',
  ]);
});
