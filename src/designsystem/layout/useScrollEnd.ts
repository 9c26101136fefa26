import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** Returns props for a scroll view that call `onEnd` with its offset when it stops scrolling. */
export function useScrollEnd(
  _scrollView: unknown,
  onEnd: (offset: number) => void,
  axis: 'x' | 'y' = 'y',
) {
  const end = ({ nativeEvent }: ScrollEvent) => onEnd(nativeEvent.contentOffset[axis]);
  return {
    onMomentumScrollEnd: end,
    // If a drag ends without momentum, iOS doesn't call `onMomentumScrollEnd`.
    onScrollEndDrag: (event: ScrollEvent) => {
      if (event.nativeEvent.velocity?.[axis] === 0) {
        end(event);
      }
    },
  };
}
