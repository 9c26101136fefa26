import { useImperativeHandle, useRef, type Ref } from 'react';

/** The first and the last frame to play. An empty list plays the whole animation. */
export type Frames = [from: number, to: number] | [];

export interface LottieHandle {
  /**
   * Plays these frames once, and backwards if `to` is before `from`. `onAnimationFinish` is called
   * at the end. If the animation is still loading, it starts as soon as it has loaded.
   */
  play: (...frames: Frames) => void;
}

/**
 * Puts a handle that plays the animation into `ref`. iPhones and browsers ignore a call of `play`
 * that comes before the animation has loaded. So the view has to call the returned function after
 * each loading, which starts the wanted frames again. They are also started at once, because an
 * iPhone that reuses a native view doesn't load it again.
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
