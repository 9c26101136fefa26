import * as toolkit from 'react-native';

/**
 * The toolkit's lists wait until the browser is idle before they draw more, which it says it isn't for
 * seconds while somebody scrolls. With a deadline they wait for the next task only.
 */
export function drawListsEarly(): void {
  const { InteractionManager } = toolkit as unknown as {
    InteractionManager: { setDeadline: (milliseconds: number) => void };
  };
  InteractionManager.setDeadline(LONGEST_TASK_MS);
}

const LONGEST_TASK_MS = 16;
