import { DotLottie } from '@lottiefiles/dotlottie-web';
/** @jest-environment node */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const files = readdirSync(__dirname).filter((name) => /\.(lottie|json)$/.test(name));

beforeAll(() => {
  const wasm = readFileSync(
    require.resolve('@lottiefiles/dotlottie-web/dist/dotlottie-player.wasm'),
  );
  const headers = { 'content-type': 'application/wasm' };
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(wasm, { headers }));
});

/** Loads an animation as the app's player does, and returns its length. */
async function open(name: string): Promise<{ frames: number; seconds: number }> {
  const content = readFileSync(join(__dirname, name));
  const player = new DotLottie({
    canvas: { width: 32, height: 32 },
    data: name.endsWith('.json') ? content.toString() : new Uint8Array(content).buffer,
  });
  try {
    await new Promise<void>((resolve, reject) => {
      player.addEventListener('load', () => resolve());
      player.addEventListener('loadError', ({ error }) => reject(error));
    });
    return { frames: player.totalFrames, seconds: player.duration };
  } finally {
    player.destroy();
  }
}

test('the player can load every animation', async () => {
  expect(files).toHaveLength(29);
  for (const name of files) expect((await open(name)).seconds).toBeGreaterThan(1);
});

test('the gauge has a frame for each point of a credit score', async () => {
  expect((await open('credit-score.lottie')).frames).toBe(600);
});
