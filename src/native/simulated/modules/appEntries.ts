import type { AppShortcut } from '@/native/contracts/appEntries';
import { now } from '@/platform/chance';
import { defineModule } from '../defineModule';
import { surroundings } from '../surroundings';

export const appLinks = defineModule('AppLinks', {
  /** The link that the next start of the app gets. */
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
    /** The shortcut that the next start of the app gets. */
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
  /** The time at which the other app gets the result, in epoch milliseconds. */
  time: number;
}

let pendingResult: ReturnType<typeof setTimeout> | undefined;

/** Simulates the app that has asked for a payment. */
export const upiPayHandlerModule = defineModule('UPIPayHandlerModule', {
  run: {
    pending: null as PaymentResult | null,
    /** The results that the other app has received, oldest first. */
    received: [] as PaymentResult[],
  },
  // On a real phone, a simulated module can't return the result to the other app.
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
  // A later result has replaced this one, or the app was restarted.
  if (state.pending !== before.pending) {
    clearTimeout(pendingResult);
  }
});
