import { nativeModule } from '@/native/nativeModule';
import { requireSoundAsset } from '@/platform/assets/requireSoundAsset';
import { unawaited } from '@/platform/async/unawaited';

/** Plays a sound that ships with the app, by its resource name; any other name is silent. */
export function playSound(name: string): void {
  const sound = requireSoundAsset(name);
  if (sound !== undefined) {
    unawaited(() => nativeModule('SoundPlayer').play(sound));
  }
}
