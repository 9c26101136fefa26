import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';

const systemBar = nativeModule('SystemBarModule');

export const SystemBarManager = {
  /** True for ordinary light pages, false over a camera view. */
  setStatusBarTheme(isLight = true): void {
    unawaited(() => systemBar.setStatusBarTheme(isLight));
  },
  setNavigationBarColor(color: unknown, isLight: unknown, animate: unknown): void {
    unawaited(() => systemBar.changeNavigationBarColor(color, isLight, animate));
  },
};
