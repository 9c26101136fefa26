import { useImperativeHandle, useRef, type Ref } from 'react';

/** The first frame to show and the last one. Without any, all of the animation. */
export type Frames = [from: number, to: number] | [];

export interface LottieHandle {
  /**
   * Plays these frames once, backwards where the last one comes earlier, and reports the end like
   * any other. It begins as soon as the animation is loaded.
   */
  play: (...frames: Frames) => void;
}

/**
 * Gives the handle of a player to its user. What is asked for before the animation is there would be
 * lost on an iPhone and in a browser: it waits for `begin`, which the view calls after each loading.
 */
export function useLottieHandle(
  ref: Ref<LottieHandle> | undefined,
  start: (frames: Frames) => void,
): { begin: () => void } {
  const wanted = useRef<Frames>(undefined);
  const isLoaded = useRef(false);

  useImperativeHandle(ref, () => ({
    play: (...frames) => {
      wanted.current = frames;
      if (isLoaded.current) {
        start(frames);
      }
    },
  }));

  return {
    begin: () => {
      isLoaded.current = true;
      if (wanted.current) {
        start(wanted.current);
      }
    },
  };
}
