import type { AudioSource } from 'expo-audio';

/** Opens other apps and the system's settings. This app stays open behind them. */
export interface SystemLauncher {
  /** Opens the address in another app or the browser. Rejects if none can open it. */
  openUrl: (url: string) => Promise<void>;
  /** Opens the page for this app in the system's settings. */
  openAppSettings: () => Promise<void>;
}

export interface SystemBarModule {
  setStatusBarTheme: (isLight: boolean) => Promise<void>;
  changeNavigationBarColor: (color: unknown, isLight: unknown, animate: unknown) => Promise<void>;
}

/** Whether the phone's screen may turn itself off. */
export interface KeepAwake {
  activate: () => Promise<void>;
  deactivate: () => Promise<void>;
}

export interface SoundPlayer {
  /** Plays a sound without stopping the music of other apps. Resolves when it has ended. */
  play: (sound: AudioSource) => Promise<void>;
}

export interface ClipboardModule {
  /** On Android, a toast can confirm the copy. Newer versions show their own message instead. */
  copyToClipboard: (text: string, showToast: boolean) => Promise<void>;
}

/** The pictures in the phone's own gallery. */
export interface PhotoGallery {
  /** Copies a picture file into the gallery. */
  saveFile: (address: string) => Promise<void>;
}

/** The store's own dialog that asks for a rating. The store decides whether it appears. */
export interface InAppReviewModule {
  /**
   * Calls one of the two functions at the end. "SUCCESS" only means that the store has accepted the
   * request. No store tells whether it has asked the user, or what they have answered.
   */
  triggerInAppReview: (
    onSuccess: (reviewState: string) => void,
    onFailure: (reviewState: string) => void,
  ) => Promise<void>;
}

/**
 * Shares texts and pictures with other apps. Both calls reject if nothing was shared, even if the
 * user has cancelled.
 */
export interface ShareSheet {
  /** Lets the user choose the app. */
  open: (content: SharedContent) => Promise<void>;
  /** Shares with one phone number in a given app. */
  openSingle: (content: SharedContent & SingleTarget) => Promise<void>;
}

interface SharedContent {
  title: string;
  message?: string;
  /** The address of a picture or a file. A `data:` address contains the picture itself. */
  url?: string;
  /** The MIME type of a file, such as "application/pdf". */
  type?: string;
}

interface SingleTarget {
  /** "whatsapp" or another app's name in the sharing library. */
  social: string;
  whatsAppNumber: string;
}

/**
 * Prevents screenshots and recordings of the screen, which are empty then. They are possible again
 * when each `prevent` has been followed by an `allow`.
 */
export interface ScreenCapture {
  prevent: () => Promise<void>;
  allow: () => Promise<void>;
}
