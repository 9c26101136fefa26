import * as toolkit from 'react-native';

/**
 * The toolkit's lists draw more when the browser is idle and no animation runs. While somebody scrolls
 * it says for seconds that it isn't, and their end stays empty: so they wait for a moment only.
 */
export function drawListsEarly(): void {
  const { InteractionManager } = toolkit as unknown as { InteractionManager: InteractionManager };
  InteractionManager.runAfterInteractions = (task) => {
    const handle = requestIdleCallback(task, { timeout: LONGEST_WAIT_MS });
    return { cancel: () => cancelIdleCallback(handle) };
  };
}

const LONGEST_WAIT_MS = 100;

interface InteractionManager {
  runAfterInteractions: (task: () => void) => { cancel: () => void };
}
