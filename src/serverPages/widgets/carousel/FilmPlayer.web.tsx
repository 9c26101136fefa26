import { useEffect, useRef } from 'react';
import type { FilmPlayerProps } from './FilmPlayer';

export const loadFilmPlayer = async () => FilmPlayer;

/**
 * Plays a film with the browser's video element. The library for phones would use the same element,
 * but it leaves an error unhandled when a film is paused before it has started.
 */
function FilmPlayer({
  source,
  isPlaying,
  isMuted,
  startAt,
  onFirstFrame,
  onProgress,
  onEnd,
  onFail,
}: FilmPlayerProps) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    if (isPlaying) {
      play(video.current);
    } else {
      video.current?.pause();
    }
  }, [isPlaying]);

  return (
    <video
      ref={video}
      src={source}
      muted={isMuted}
      playsInline
      preload="auto"
      tabIndex={-1}
      style={{ display: 'block', width: '100%', height: '100%', objectFit: 'cover' }}
      onLoadedMetadata={({ currentTarget }) => {
        currentTarget.currentTime = startAt();
      }}
      onLoadedData={onFirstFrame}
      onTimeUpdate={({ currentTarget }) => onProgress(currentTarget.currentTime)}
      onEnded={({ currentTarget }) => {
        // With `loop`, the browser wouldn't report the end.
        currentTarget.currentTime = 0;
        play(currentTarget);
        onEnd();
      }}
      onError={onFail}
    />
  );
}

/**
 * Starting can fail without harm: browsers refuse to play sound until the user has touched the
 * page, and a pause interrupts the start.
 */
function play(video: HTMLVideoElement | null): void {
  video?.play().catch(() => undefined);
}
