import type { AudioSource } from 'expo-audio';
import { Platform } from 'react-native';

export async function playSound(sound: AudioSource): Promise<void> {
  // Loaded by the first sound: most runs of the app play none.
  const { createAudioPlayer } = await import('expo-audio');
  await shareAudio(true);
  const player = createAudioPlayer(sound);
  try {
    await new Promise<void>((resolve, reject) => {
      player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
        if (error) {
          reject(new Error(error));
        } else if (didJustFinish) {
          resolve();
        }
      });
      player.play();
    });
  } finally {
    player.remove();
    await shareAudio(false);
  }
}

let soundsPlaying = 0;

/**
 * iOS lets other apps' music go on only while the app asks for it. A sound that ends while another
 * one plays must not silence that.
 */
async function shareAudio(isStarting: boolean): Promise<void> {
  if (Platform.OS !== 'ios') {
    return;
  }
  const wasPlaying = soundsPlaying > 0;
  soundsPlaying += isStarting ? 1 : -1;
  const isPlaying = soundsPlaying > 0;
  if (isPlaying === wasPlaying) {
    return;
  }
  const { setAudioModeAsync, setIsAudioActiveAsync } = await import('expo-audio');
  await setAudioModeAsync({
    playsInSilentMode: false,
    interruptionMode: isPlaying ? 'mixWithOthers' : 'doNotMix',
  });
  await setIsAudioActiveAsync(isPlaying);
}
