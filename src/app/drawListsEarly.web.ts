import * as toolkit from 'react-native';

/**
 * React Native's lists wait until the browser is idle and no animation runs before they render more
 * rows. While the user scrolls, this can take seconds, and the end of the list stays empty. With
 * this change, they wait only for a moment.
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
