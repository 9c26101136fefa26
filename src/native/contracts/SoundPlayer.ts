import type { AudioSource } from 'expo-audio';

export interface SoundPlayer {
  /** Plays a sound beside what other apps play, and answers once it has ended. */
  play: (sound: AudioSource) => Promise<void>;
}
