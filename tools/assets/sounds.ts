import { Mp3Encoder } from '@breezystack/lamejs';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';

const sampleRate = 44_100;

/** A struck note. `ring` is the number of seconds after which it has faded to about a third. */
type Note = { at: number; pitch: number; ring: number; strength: number };

/**
 * The tones that make up the sound of a small bell: the multiple of the pitch, and its share of the
 * volume.
 */
const overtones = [
  [1, 0.62],
  [2, 0.2],
  [3.01, 0.12],
  [5.4, 0.06],
] as const;

const [e5, b5, e6] = [659.26, 987.77, 1318.51];

const chime: Note[] = [
  { at: 0, pitch: b5, ring: 0.22, strength: 0.5 },
  { at: 0.13, pitch: e6, ring: 0.34, strength: 0.6 },
];

/** The sound of a notification. Its notes fall, while those of a payment rise. */
const knock: Note[] = [
  { at: 0, pitch: b5, ring: 0.12, strength: 0.5 },
  { at: 0.11, pitch: e5, ring: 0.24, strength: 0.5 },
];

const longChime: Note[] = [
  { at: 0, pitch: e5, ring: 0.5, strength: 0.34 },
  { at: 0.14, pitch: b5, ring: 0.6, strength: 0.38 },
  { at: 0.3, pitch: e6, ring: 0.8, strength: 0.46 },
];

function noteAt({ at, pitch, ring, strength }: Note, time: number): number {
  const age = time - at;
  if (age < 0) return 0;
  const attack = Math.min(1, age / 0.004);
  const tone = overtones.reduce(
    (sum, [multiple, part]) =>
      sum +
      part * Math.sin(2 * Math.PI * pitch * multiple * age) * Math.exp((-age * multiple) / ring),
    0,
  );
  return strength * attack * tone;
}

function samples(notes: readonly Note[], seconds: number): Int16Array {
  return Int16Array.from({ length: seconds * sampleRate }, (_, index) => {
    const time = index / sampleRate;
    const fadeOut = Math.min(1, (seconds - time) / 0.1);
    const level = notes.reduce((sum, note) => sum + noteAt(note, time), 0) * fadeOut;
    return Math.round(Math.max(-1, Math.min(1, level)) * 32_767);
  });
}

function mp3(wave: Int16Array): Buffer {
  const encoder = new Mp3Encoder(1, sampleRate, 96);
  return Buffer.concat([Buffer.from(encoder.encodeBuffer(wave)), Buffer.from(encoder.flush())]);
}

export async function writeSounds(folder: string): Promise<void> {
  const sounds = {
    notif: samples(knock, 0.8),
    npci_transaction_audio_success: samples(chime, 1.2),
    npci_transaction_audio_success_3_secs: samples(longChime, 3),
  };
  for (const [name, wave] of Object.entries(sounds)) {
    await writeFile(join(folder, `${name}.mp3`), mp3(wave));
  }
}
