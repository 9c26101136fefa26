import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';

const systemBar = nativeModule('SystemBarModule');

export const SystemBarManager = {
  /** Pass true for ordinary light pages, and false for a camera view. */
  setStatusBarTheme(isLight = true): void {
    unawaited(() => systemBar.setStatusBarTheme(isLight));
  },
  setNavigationBarColor(color: unknown, isLight: unknown, animate: unknown): void {
    unawaited(() => systemBar.changeNavigationBarColor(color, isLight, animate));
  },
};
