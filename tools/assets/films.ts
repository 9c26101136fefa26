/*
 * Records the missing films in a browser and writes them as MP4 files. `writeFilms` opens a page
 * for each film and runs `record` inside it, so `record` can use only its argument and what the
 * browser offers. The bytes return as base64 text, which Node decodes. Films are recorded side by
 * side, so several take about as long as one.
 */
import { chromium } from '@playwright/test';
import { existsSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { chromiumPath } from '../chromiumPath.ts';
import { palette } from './palette.ts';

/** How many seconds each film lasts. */
const seconds = 8;

const films = [
  { name: '1.mp4', color: palette.violet, pitch: 660 },
  { name: '2.mp4', color: '#0E9384', pitch: 784 },
  { name: '3.mp4', color: '#DD2590', pitch: 988 },
];

/** Only records films that are missing, because each recording gives a slightly different file. */
export async function writeFilms(folder: string): Promise<void> {
  // Only the file's existence counts, so a changed colour or pitch takes effect once the old file
  // is deleted.
  const missing = films.filter(({ name }) => !existsSync(join(folder, name)));
  if (missing.length === 0) {
    return;
  }
  // Nobody clicks in these pages, and without this flag the browser may keep the audio suspended.
  const browser = await chromium.launch({
    executablePath: await chromiumPath(),
    args: ['--autoplay-policy=no-user-gesture-required'],
  });
  await mkdir(folder, { recursive: true });
  await Promise.all(
    missing.map(async (film) => {
      const page = await browser.newPage();
      const content = await page.evaluate(record, { ...film, seconds });
      await writeFile(join(folder, film.name), Buffer.from(content, 'base64'));
    }),
  );
  await browser.close();
}

type Film = (typeof films)[number] & { seconds: number };

/**
 * Records a film in the browser, which takes as long as the film lasts. The film counts its
 * seconds, and each second has a soft tick.
 */
async function record({ name, color, pitch, seconds }: Film): Promise<string> {
  const canvas = document.createElement('canvas');
  canvas.width = 480;
  canvas.height = 270;
  const pen = canvas.getContext('2d')!;
  const draw = (time: number) => {
    pen.fillStyle = color;
    pen.fillRect(0, 0, 480, 270);
    pen.fillStyle = 'white';
    // The bar grows with time: after 4 of 8 seconds it is 240 of 480 pixels wide.
    pen.fillRect(0, 262, (480 * time) / seconds, 8);
    pen.textAlign = 'center';
    pen.font = '600 24px sans-serif';
    pen.fillText(`Film ${parseInt(name, 10)}`, 240, 56);
    pen.font = '700 120px sans-serif';
    // The last redraw can come at 8 seconds or later, so the count is held at 7.
    pen.fillText(String(Math.min(Math.floor(time), seconds - 1)), 240, 184);
  };

  const audio = new AudioContext();
  const sound = audio.createMediaStreamDestination();
  const volume = audio.createGain();
  // The oscillator runs throughout, and this gain keeps it silent until the first tick.
  volume.gain.value = 0;
  const tone = audio.createOscillator();
  tone.frequency.value = pitch;
  tone.connect(volume).connect(sound);
  tone.start();

  draw(0);
  const stream = canvas.captureStream(10);
  stream.addTrack(sound.stream.getAudioTracks()[0]!);
  const recorder = new MediaRecorder(stream, {
    mimeType: 'video/mp4;codecs=avc1.42E01E,opus',
    videoBitsPerSecond: 80_000,
    audioBitsPerSecond: 16_000,
  });
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  const hasStopped = new Promise((resolve) => (recorder.onstop = resolve));
  await new Promise((resolve) => {
    recorder.onstart = resolve;
    recorder.start();
  });

  const start = performance.now();
  for (let second = 0; second < seconds; second++) {
    const at = audio.currentTime + second;
    volume.gain.setValueAtTime(0.2, at);
    // An exponential ramp can't reach zero, so it ends at a value too low to notice.
    volume.gain.exponentialRampToValueAtTime(0.001, at + 0.15);
  }
  // Time comes from the clock and not from counting calls, so late timers don't slow the film.
  const clock = setInterval(() => draw((performance.now() - start) / 1000), 50);
  await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
  clearInterval(clock);
  recorder.stop();
  // The recorder hands over its last data before it reports the stop, so `parts` is complete only
  // after this.
  await hasStopped;
  const bytes = new Uint8Array(await new Blob(parts).arrayBuffer());
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}
