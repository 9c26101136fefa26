import { setVideoCacheSizeAsync, useVideoPlayer, VideoView, type VideoPlayer } from 'expo-video';
import { useEffect, useEffectEvent, type ComponentType } from 'react';
import { StyleSheet } from 'react-native';
import { limitWait, unawaited } from '@/platform/async';

export interface FilmPlayerProps {
  /** Stays the same: another film needs another player. */
  source: string;
  isPlaying: boolean;
  isMuted: boolean;
  /** Seconds into the film, asked for once. */
  startAt: () => number;
  onFirstFrame: () => void;
  onProgress: (seconds: number) => void;
  /** The film begins again by itself. */
  onEnd: () => void;
  /** The player won't come back from it. */
  onFail: () => void;
}

const CACHE_BYTES = 200 * 1024 * 1024;

/** Loads the library with the first film. */
export async function loadFilmPlayer(): Promise<ComponentType<FilmPlayerProps>> {
  // Only possible before the first player. Films also play with a cache of another size.
  await limitWait(setVideoCacheSizeAsync(CACHE_BYTES), 1000).catch(() => undefined);
  return FilmPlayer;
}

function FilmPlayer({
  source,
  isPlaying,
  isMuted,
  startAt,
  onFirstFrame,
  ...events
}: FilmPlayerProps) {
  const player = useVideoPlayer({ uri: source, useCaching: true }, (created) =>
    prepare(created, startAt()),
  );
  useEffect(() => {
    // A player that takes no orders costs its own film, which stands still, and not the page.
    unawaited(() => steer(player, isPlaying, isMuted));
  }, [player, isPlaying, isMuted]);

  const progress = useEffectEvent((seconds: number) => events.onProgress(seconds));
  const end = useEffectEvent(() => events.onEnd());
  const fail = useEffectEvent(() => events.onFail());
  useEffect(() => {
    const listeners = [
      player.addListener('timeUpdate', ({ currentTime }) => progress(currentTime)),
      player.addListener('playToEnd', () => end()),
      player.addListener('statusChange', ({ status }) => status === 'error' && fail()),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, [player]);

  return (
    <VideoView
      player={player}
      nativeControls={false}
      contentFit="cover"
      // The other kind of surface can't be clipped to round corners.
      surfaceType="textureView"
      pointerEvents="none"
      // Else iPhones look for texts in each film that stands.
      allowsVideoFrameAnalysis={false}
      style={StyleSheet.absoluteFill}
      onFirstFrameRender={onFirstFrame}
    />
  );
}

function prepare(player: VideoPlayer, seconds: number): void {
  player.loop = true;
  player.currentTime = seconds;
  player.bufferOptions = { preferredForwardBufferDuration: 50, minBufferForPlayback: 2.5 };
  // A film without end would keep the phone from locking itself.
  player.keepScreenOnWhilePlaying = false;
}

function steer(player: VideoPlayer, isPlaying: boolean, isMuted: boolean): void {
  player.muted = isMuted;
  player.timeUpdateEventInterval = isPlaying ? 0.5 : 0;
  if (isPlaying) {
    player.play();
  } else {
    player.pause();
  }
}
