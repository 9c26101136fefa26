import type { AudioSource } from 'expo-audio';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';

/** Sounds that a server page may ask for. The names of their files are the same in lower case. */
export const APP_SOUNDS: readonly string[] = [
  'NPCI_TRANSACTION_AUDIO_SUCCESS',
  'NPCI_TRANSACTION_AUDIO_SUCCESS_3_SECS',
];

const soundFiles: Readonly<Record<string, AudioSource>> = {
  npci_transaction_audio_success: require('@/assets/sounds/npci_transaction_audio_success.mp3'),
  npci_transaction_audio_success_3_secs: require('@/assets/sounds/npci_transaction_audio_success_3_secs.mp3'),
};

/** Finds a sound file by its name without the extension. Returns `undefined` if there is none. */
export function requireSoundAsset(name: string): AudioSource | undefined {
  return ownEntry(soundFiles, name);
}

/** Plays a sound file, given by its name without the extension. An unknown name plays nothing. */
export function playSound(name: string): void {
  const sound = requireSoundAsset(name);
  if (sound !== undefined) {
    unawaited(() => nativeModule('SoundPlayer').play(sound));
  }
}
