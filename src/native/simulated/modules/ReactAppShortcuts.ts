/*
 * Keeps the app's shortcut items, and the pressed shortcut until the app takes it.
 */
import type { AppShortcut } from '../../contracts/ReactAppShortcuts';
import { defineModule } from '../defineModule';

export const reactAppShortcuts = defineModule('ReactAppShortcuts', {
  kept: {
    items: [] as AppShortcut[],
    /** The shortcut that the next start of the app comes from. */
    pressed: null as AppShortcut | null,
  },
  calls: (module) => ({
    popInitialAction: async () => {
      const { pressed } = module.state;
      // This clears the kept value too, so that a second call or a later start gets null instead
      // of the same shortcut again.
      module.change({ pressed: null });
      return pressed;
    },
    setShortcutItems: async (items) => module.change({ items }),
    clearShortcutItems: async () => module.change({ items: [] }),
    isSupported: (callback) => callback(null, true),
  }),
});
