import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** Of a scroll view: what tells that it has come to rest, and where. */
export function useScrollEnd(
  _scrollView: unknown,
  onEnd: (offset: number) => void,
  axis: 'x' | 'y' = 'y',
) {
  const end = ({ nativeEvent }: ScrollEvent) => onEnd(nativeEvent.contentOffset[axis]);
  return {
    onMomentumScrollEnd: end,
    // iOS tells of no momentum where there was none.
    onScrollEndDrag: (event: ScrollEvent) => {
      if (event.nativeEvent.velocity?.[axis] === 0) {
        end(event);
      }
    },
  };
}
