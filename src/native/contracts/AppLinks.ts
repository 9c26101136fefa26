/** Addresses that other apps and the system open the app with. */
export interface AppLinks {
  /** The one that started the app; null when it was started by its icon. */
  getInitialURL: () => Promise<string | null>;
}

/** Raised for each address that arrives while the app runs. */
export const APP_LINK_EVENT = 'url';
export interface AppLinkEvent {
  url?: string | null;
}
