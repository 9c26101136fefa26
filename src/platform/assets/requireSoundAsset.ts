import type { AudioSource } from 'expo-audio';
import { ownEntry } from '@/platform/json/ownEntry';

const soundFiles: Readonly<Record<string, AudioSource>> = {
  npci_transaction_audio_success: require('@/assets/sounds/npci_transaction_audio_success.mp3'),
  npci_transaction_audio_success_3_secs: require('@/assets/sounds/npci_transaction_audio_success_3_secs.mp3'),
};

/** The sound of a resource name (without file ending); nothing for a name that has none. */
export function requireSoundAsset(name: string): AudioSource | undefined {
  return ownEntry(soundFiles, name);
}
