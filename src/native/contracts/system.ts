import type { AudioSource } from 'expo-audio';

/** Ways out of the app, which stays open behind. */
export interface SystemLauncher {
  /** Another app or the browser opens the address; rejects when none can. */
  openUrl: (url: string) => Promise<void>;
  /** The app's own page in the system's settings. */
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
  /** Plays a sound beside what other apps play, and answers once it has ended. */
  play: (sound: AudioSource) => Promise<void>;
}

export interface ClipboardModule {
  /** The toast, on Android alone, says that the text was copied; newer versions do so by themselves. */
  copyToClipboard: (text: string, showToast: boolean) => Promise<void>;
}

/** The pictures that the user sees in the phone's own gallery. */
export interface PhotoGallery {
  /** Copies a picture file into the gallery. */
  saveFile: (address: string) => Promise<void>;
}

/** The store's own request for a rating, which it may leave out as it likes. */
export interface InAppReviewModule {
  /**
   * Either one hears how it ended. "SUCCESS" means that the store has taken the request: no store
   * tells whether the user was asked, or has answered.
   */
  triggerInAppReview: (
    onSuccess: (reviewState: string) => void,
    onFailure: (reviewState: string) => void,
  ) => Promise<void>;
}

/** Hands texts and pictures to other apps. Both reject when nothing was shared, the user's "no" included. */
export interface ShareSheet {
  /** The user chooses the app. */
  open: (content: SharedContent) => Promise<void>;
  /** Straight to one app, and there to one number. */
  openSingle: (content: SharedContent & SingleTarget) => Promise<void>;
}

interface SharedContent {
  title: string;
  message?: string;
  /** Of a picture or a file; a `data:` address carries the picture itself. */
  url?: string;
  /** The kind of file, as "application/pdf". */
  type?: string;
}

interface SingleTarget {
  /** "whatsapp", or another name that the sharing library knows. */
  social: string;
  whatsAppNumber: string;
}

/**
 * Whether the screen may be photographed or recorded; pictures of it are empty while it may not. It
 * may again once each `prevent` has been followed by an `allow`.
 */
export interface ScreenCapture {
  prevent: () => Promise<void>;
  allow: () => Promise<void>;
}
