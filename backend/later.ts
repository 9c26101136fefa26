import type { BackendState } from './BackendState.ts';

type Waiting = Pick<BackendState, 'later'>;

/** Has the server do something after so many milliseconds, unless it is reset before. */
export function doLater({ later }: Waiting, delay: number, run: () => void): void {
  later.push({ time: Date.now() + delay, run });
}

/** Does what is due. Whoever asks can't tell it from the work of a timer. */
export function catchUp({ later }: Waiting): void {
  const isDue = ({ time }: Waiting['later'][number]) => time <= Date.now();
  const due = later.filter(isDue);
  later.splice(0, later.length, ...later.filter((one) => !due.includes(one)));
  due.forEach(({ run }) => run());
}
