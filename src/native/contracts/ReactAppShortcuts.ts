export interface ReactAppShortcuts {
  popInitialAction: () => Promise<AppShortcut | null>;
  setShortcutItems: (items: AppShortcut[]) => Promise<void>;
  clearShortcutItems: () => Promise<void>;
  isSupported: (callback: (error: unknown, isSupported: boolean) => void) => void;
}

/** A shortcut was pressed while the app ran. */
export const QUICK_ACTION_EVENT = 'quickActionShortcut';

export interface AppShortcut {
  type?: string;
  title?: string;
  userInfo?: { url?: string };
}
