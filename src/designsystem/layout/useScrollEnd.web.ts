import { useEffect, useEffectEvent, type RefObject } from 'react';

interface ScrollView {
  getScrollableNode?: () => HTMLElement;
}

/** In a browser, React Native's scroll views don't report when they stop, but the browser does. */
export function useScrollEnd(
  scrollView: RefObject<ScrollView | null>,
  onEnd: (offset: number) => void,
  axis: 'x' | 'y' = 'y',
) {
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    const element = scrollView.current?.getScrollableNode?.();
    const listener = () => element && end(axis === 'x' ? element.scrollLeft : element.scrollTop);
    element?.addEventListener('scrollend', listener);
    return () => element?.removeEventListener('scrollend', listener);
  }, [scrollView, axis]);
  return {};
}
