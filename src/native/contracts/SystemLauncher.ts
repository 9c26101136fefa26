/** Ways out of the app, which stays open behind. */
export interface SystemLauncher {
  /** Another app or the browser opens the address; rejects when none can. */
  openUrl: (url: string) => Promise<void>;
  /** The app's own page in the system's settings. */
  openAppSettings: () => Promise<void>;
}
