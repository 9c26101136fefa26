import { useIsFocused } from '@react-navigation/native';
import { use, useEffect } from 'react';
import { ScreenType } from '@/navigation/ScreenType';
import { SystemBarManager } from '@/platform/system/SystemBarManager';
import { NestedPageContext } from './NestedPageContext';

/** Fits the system's status bar to the page in front. A sheet leaves it to the page below. */
export function usePageStatusBar(hasScanner: boolean, screenType: string | undefined): void {
  const isNested = use(NestedPageContext);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (isFocused && !isNested && screenType !== ScreenType.BottomSheet) {
      SystemBarManager.setStatusBarTheme(!hasScanner);
    }
  }, [isFocused, isNested, hasScanner, screenType]);
}
