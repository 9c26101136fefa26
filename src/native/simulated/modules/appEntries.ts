import type { AppShortcut } from '@/native/contracts/appEntries';
import { now } from '@/platform/chance';
import { defineModule } from '../defineModule';
import { surroundings } from '../surroundings';

export const appLinks = defineModule('AppLinks', {
  /** The address that the next start of the app comes from. */
  kept: { opening: null as string | null },
  calls: (module) => ({
    getInitialURL: async () => {
      const { opening } = module.state;
      module.change({ opening: null });
      return opening;
    },
  }),
});

export const reactAppShortcuts = defineModule('ReactAppShortcuts', {
  kept: {
    items: [] as AppShortcut[],
    /** The shortcut that the next start of the app comes from. */
    pressed: null as AppShortcut | null,
  },
  calls: (module) => ({
    popInitialAction: async () => {
      const { pressed } = module.state;
      module.change({ pressed: null });
      return pressed;
    },
    setShortcutItems: async (items) => module.change({ items }),
    clearShortcutItems: async () => module.change({ items: [] }),
    isSupported: (callback) => callback(null, true),
  }),
});

interface PaymentResult {
  result: Record<string, string | undefined>;
  /** When it has reached the other app, or will: epoch milliseconds. */
  time: number;
}

let pendingResult: ReturnType<typeof setTimeout> | undefined;

/** The app that asked for a payment. */
export const upiPayHandlerModule = defineModule('UPIPayHandlerModule', {
  run: {
    pending: null as PaymentResult | null,
    /** Oldest first. */
    received: [] as PaymentResult[],
  },
  // On a real phone another app waits for the result, which can't reach it from here.
  isInBuild: () => surroundings !== 'phone',
  calls: (module) => {
    const receive = (arrived: PaymentResult) =>
      module.change({ pending: null, received: [...module.state.received, arrived] });
    return {
      passUPITxnDataMap: async (result) => receive({ result, time: now() }),
      closeActivityWithDataAfterTimeout: async (result, delay) => {
        const pending = { result, time: now() + delay };
        module.change({ pending });
        pendingResult = setTimeout(() => receive(pending), delay);
      },
    };
  },
});

upiPayHandlerModule.whenChanged(({ state, before }) => {
  // A later close has taken its place, or the app has started anew.
  if (state.pending !== before.pending) {
    clearTimeout(pendingResult);
  }
});
