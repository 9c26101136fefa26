import { useLayoutEffect, useRef } from 'react';
import type { View } from 'react-native';

/** The keys begin in a sheet as it opens, and go on where they were once it closes. */
export function useSheetFocus(isInFront: boolean) {
  const ref = useRef<View>(null);
  useLayoutEffect(() => {
    const sheet = ref.current as unknown as HTMLElement;
    const before = document.activeElement;
    if (!isInFront || sheet.contains(before)) {
      return undefined;
    }
    sheet.focus({ preventScroll: true });
    return () => {
      // A text field would have the keyboard slide in once more.
      const isText = before?.matches('input, textarea');
      if (before instanceof HTMLElement && !isText && sheet.contains(document.activeElement)) {
        before.focus({ preventScroll: true });
      }
    };
  }, [isInFront]);
  return { ref, tabIndex: -1 as const };
}
