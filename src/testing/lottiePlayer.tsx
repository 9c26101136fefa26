import type { LottieViewProps } from 'lottie-react-native';
import { createElement, useImperativeHandle, type Ref } from 'react';

/**
 * The calls that have started animations, with the first and the last frame, or with none for a
 * whole animation.
 */
export const played = jest.fn<void, number[]>();

/** Replaces an animation with a plain element that tests can find and send events to. */
export default function LottiePlayer({ ref, ...props }: LottieViewProps & { ref?: Ref<unknown> }) {
  useImperativeHandle(ref, () => ({ play: played, reset: () => undefined }), []);
  return createElement('LottieView', props);
}
