import type { LottieViewProps } from 'lottie-react-native';
import { createElement, useImperativeHandle, type Ref } from 'react';

/** What the players were told to play: two frames, or none for a whole animation. */
export const played = jest.fn<void, number[]>();

/** An animation is a plain element that tests can see and send events to. */
export default function LottiePlayer({ ref, ...props }: LottieViewProps & { ref?: Ref<unknown> }) {
  useImperativeHandle(ref, () => ({ play: played, reset: () => undefined }), []);
  return createElement('LottieView', props);
}
