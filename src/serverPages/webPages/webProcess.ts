/** What has become of the process that draws a web page: it may crash, or the phone ends it. */
export interface WebProcess {
  /** Another number for each web view. */
  view: number;
  /** The view is dead: nothing can be drawn in it any more. */
  hasEnded: boolean;
  /** When the last processes have ended, in epoch milliseconds. */
  ends: readonly number[];
}

export const firstProcess: WebProcess = { view: 0, hasEnded: false, ends: [] };

export type WebProcessEvent =
  | { type: 'ENDED'; view: number; time: number }
  /** The user sees the place of the dead view. */
  | { type: 'SEEN' }
  | { type: 'RETRIED' };

/** A page that crashes each time is not drawn again and again. */
const MOST_ENDS = 3;
const IN_TIME = 60_000;

export const hasGivenUp = ({ hasEnded, ends }: WebProcess): boolean =>
  hasEnded && ends.length >= MOST_ENDS;

export function webProcessReducer(process: WebProcess, event: WebProcessEvent): WebProcess {
  const { view, hasEnded, ends } = process;
  switch (event.type) {
    case 'ENDED':
      // An iPhone may report the end of a view that has just been taken away.
      return event.view === view && !hasEnded
        ? {
            view,
            hasEnded: true,
            ends: [...ends.filter((end) => event.time - end < IN_TIME), event.time],
          }
        : process;
    case 'SEEN':
      return hasEnded && !hasGivenUp(process) ? { ...process, ...nextView(view) } : process;
    case 'RETRIED':
      return { ...nextView(view), ends: [] };
  }
}

const nextView = (view: number) => ({ view: view + 1, hasEnded: false });
