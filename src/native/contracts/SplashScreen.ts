export interface SplashScreen {
  /** Removes the picture that covers the app while it starts. Later calls change nothing. */
  hide: () => Promise<void>;
}
