import { useLayoutEffect, useRef } from 'react';
import type { View } from 'react-native';

/** Moves the keyboard focus into a sheet when it opens, and back when the sheet closes. */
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
      // Focusing a text field would open the on-screen keyboard again.
      const isText = before?.matches('input, textarea');
      if (before instanceof HTMLElement && !isText && sheet.contains(document.activeElement)) {
        before.focus({ preventScroll: true });
      }
    };
  }, [isInFront]);
  return { ref, tabIndex: -1 as const };
}
