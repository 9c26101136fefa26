import { App } from './App';

/** Android also starts the process for a background task, which has no screen to draw on. */
export function HeadlessCheck({ isHeadless }: { isHeadless?: boolean }) {
  return isHeadless ? null : <App />;
}
