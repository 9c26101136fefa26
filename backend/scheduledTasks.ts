import type { BackendState } from './BackendState.ts';

type Tasks = Pick<BackendState, 'scheduledTasks'>;

/** Runs a function after `delay` milliseconds, unless the backend is reset before that. */
export function runLater({ scheduledTasks }: Tasks, delay: number, run: () => void): void {
  scheduledTasks.push({ time: Date.now() + delay, run });
}

/**
 * Runs all tasks that are due. This happens before each request is answered, so clients can't tell
 * it from a timer.
 */
export function runDueTasks({ scheduledTasks }: Tasks): void {
  const isDue = ({ time }: Tasks['scheduledTasks'][number]) => time <= Date.now();
  const due = scheduledTasks.filter(isDue);
  scheduledTasks.splice(
    0,
    scheduledTasks.length,
    ...scheduledTasks.filter((task) => !due.includes(task)),
  );
  due.forEach(({ run }) => run());
}
