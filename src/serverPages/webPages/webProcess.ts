/** The state of the process that draws a web page. It may crash, or the phone may end it. */
export interface WebProcess {
  /** The number of the current web view. Each new view gets the next number. */
  view: number;
  /** Whether the process has ended. Nothing can be drawn in the view any more. */
  hasEnded: boolean;
  /** The times at which the last processes have ended, in epoch milliseconds. */
  endTimes: readonly number[];
}

export const firstProcess: WebProcess = { view: 0, hasEnded: false, endTimes: [] };

export type WebProcessEvent =
  | { type: 'ENDED'; view: number; time: number }
  /** The user sees the place where the view was. */
  | { type: 'SEEN' }
  /** The user has pressed "Try again". */
  | { type: 'RETRIED' };

/** After so many ends within a minute, the page is only drawn again if the user asks for it. */
const MAX_ENDS = 3;
const MINUTE = 60_000;

export const hasGivenUp = ({ hasEnded, endTimes }: WebProcess): boolean =>
  hasEnded && endTimes.length >= MAX_ENDS;

export function webProcessReducer(process: WebProcess, event: WebProcessEvent): WebProcess {
  const { view, hasEnded, endTimes } = process;
  switch (event.type) {
    case 'ENDED':
      // An iPhone may report the end of a view that has already been replaced.
      return event.view === view && !hasEnded
        ? {
            view,
            hasEnded: true,
            endTimes: [...endTimes.filter((end) => event.time - end < MINUTE), event.time],
          }
        : process;
    case 'SEEN':
      return hasEnded && !hasGivenUp(process) ? { ...process, ...nextView(view) } : process;
    case 'RETRIED':
      return { ...nextView(view), endTimes: [] };
  }
}

const nextView = (view: number) => ({ view: view + 1, hasEnded: false });
