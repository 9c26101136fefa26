import { setVideoCacheSizeAsync, useVideoPlayer, VideoView, type VideoPlayer } from 'expo-video';
import { useEffect, useEffectEvent, type ComponentType } from 'react';
import { StyleSheet } from 'react-native';
import { limitWait, unawaited } from '@/platform/async';

export interface FilmPlayerProps {
  /** Must not change, because another film needs another player. */
  source: string;
  isPlaying: boolean;
  isMuted: boolean;
  /** Returns the position to start at, in seconds. It is called once. */
  startAt: () => number;
  onFirstFrame: () => void;
  onProgress: (seconds: number) => void;
  /** Called at the end of the film, which then starts again by itself. */
  onEnd: () => void;
  /** Called when the player has failed for good. */
  onFail: () => void;
}

const CACHE_BYTES = 200 * 1024 * 1024;

/** Prepares the video library, which is only loaded for the first film. */
export async function loadFilmPlayer(): Promise<ComponentType<FilmPlayerProps>> {
  // The size can only be set before the first player is created. If that fails, films play anyway.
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
    // If the player throws an error, only its film stops, and the page goes on working.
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
      // The default surface can't be clipped to round corners.
      surfaceType="textureView"
      pointerEvents="none"
      // With this analysis, iPhones would look for text in each paused film.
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
  // The film repeats without end, and would keep the phone from locking itself.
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
