import { createContext, use } from 'react';
import type { AccessibilityActionEvent } from 'react-native';

interface PageFocus {
  isInFront: boolean;
  /** Brings the next or the previous page to the front. Undefined if there is only one page. */
  turn?: (pages: 1 | -1) => void;
}

/** Each page of a pager has its own value. Undefined outside of pagers. */
export const PageFocusContext = createContext<PageFocus | undefined>(undefined);

const turns = [
  { name: 'increment', label: 'Next' },
  { name: 'decrement', label: 'Previous' },
] as const;

/**
 * Props for a view on a pager's page that can take the focus. A keyboard only reaches the view
 * while its page is in front, and a screen reader offers to turn the page. Outside of pagers, there
 * are no such props.
 */
export function usePageFocus() {
  const page = use(PageFocusContext);
  const turn = page?.turn;
  return {
    ...(page && { tabIndex: page.isInFront ? (0 as const) : (-1 as const) }),
    ...(turn && {
      accessibilityActions: turns,
      onAccessibilityAction: ({ nativeEvent }: AccessibilityActionEvent) =>
        turn(nativeEvent.actionName === 'decrement' ? -1 : 1),
    }),
  };
}
