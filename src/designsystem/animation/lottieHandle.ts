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
 * Gives the handle of a player to its user. An iPhone and a browser forget what they are told before
 * the animation is there: the view calls the returned function after each loading, which tells them
 * again. It can't wait for that alone, since an iPhone that takes up a used view loads nothing.
 */
export function useLottieHandle(
  ref: Ref<LottieHandle> | undefined,
  start: (frames: Frames) => void,
): () => void {
  const wanted = useRef<Frames>(undefined);

  useImperativeHandle(ref, () => ({
    play: (...frames) => {
      wanted.current = frames;
      start(frames);
    },
  }));

  return () => {
    if (wanted.current) {
      start(wanted.current);
    }
  };
}
