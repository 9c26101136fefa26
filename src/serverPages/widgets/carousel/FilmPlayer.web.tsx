import { useEffect, useRef } from 'react';
import type { FilmPlayerProps } from './FilmPlayer';

export const loadFilmPlayer = async () => FilmPlayer;

/**
 * The browser's own player. The phone's library would wrap the same one, but leaves an error behind
 * wherever a pause overtakes a start.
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
        // With `loop` the end wouldn't be told.
        currentTarget.currentTime = 0;
        play(currentTarget);
        onEnd();
      }}
      onError={onFail}
    />
  );
}

/** Refused where the page was never touched and the film has sound, and cut short by a pause. */
function play(video: HTMLVideoElement | null): void {
  video?.play().catch(() => undefined);
}
