import { createContext, use } from 'react';
import type { AccessibilityActionEvent } from 'react-native';

interface PageFocus {
  isInFront: boolean;
  /** Brings the next or the previous page to the front, where there are others. */
  turn?: (pages: 1 | -1) => void;
}

/** Set around each page of a pager. */
export const PageFocusContext = createContext<PageFocus | undefined>(undefined);

const turns = [
  { name: 'increment', label: 'Next' },
  { name: 'decrement', label: 'Previous' },
] as const;

/**
 * For what takes the focus on a page of a pager: keys reach it only in front, and there a screen
 * reader offers to turn the page. Elsewhere there is nothing to add.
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
