export interface SystemBarModule {
  setStatusBarTheme: (isLight: boolean) => Promise<void>;
  changeNavigationBarColor: (color: unknown, isLight: unknown, animate: unknown) => Promise<void>;
}
