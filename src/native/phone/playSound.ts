import type { AudioSource } from 'expo-audio';
import { Platform } from 'react-native';

export async function playSound(sound: AudioSource): Promise<void> {
  // The library is only loaded for the first sound, because most runs of the app play none.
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
 * On iOS, the music of other apps only continues while this app requests that. The request ends
 * with the last sound. Otherwise, the music would stop while another sound is still playing.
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
