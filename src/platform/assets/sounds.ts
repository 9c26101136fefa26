import type { AudioSource } from 'expo-audio';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';

/** Sounds that a server page may ask for; each plays the resource named in lower case. */
export const APP_SOUNDS: readonly string[] = [
  'NPCI_TRANSACTION_AUDIO_SUCCESS',
  'NPCI_TRANSACTION_AUDIO_SUCCESS_3_SECS',
];

const soundFiles: Readonly<Record<string, AudioSource>> = {
  npci_transaction_audio_success: require('@/assets/sounds/npci_transaction_audio_success.mp3'),
  npci_transaction_audio_success_3_secs: require('@/assets/sounds/npci_transaction_audio_success_3_secs.mp3'),
};

/** The sound of a resource name (without file ending); nothing for a name that has none. */
export function requireSoundAsset(name: string): AudioSource | undefined {
  return ownEntry(soundFiles, name);
}

/** Plays a sound that ships with the app, by its resource name; any other name is silent. */
export function playSound(name: string): void {
  const sound = requireSoundAsset(name);
  if (sound !== undefined) {
    unawaited(() => nativeModule('SoundPlayer').play(sound));
  }
}
