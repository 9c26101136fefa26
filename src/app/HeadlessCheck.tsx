import { App } from './App';

/**
 * Android also starts the process for a background task, which has no screen to draw on. It stands
 * apart from the app, whose views are loaded with their first drawing only.
 */
export function HeadlessCheck({ isHeadless }: { isHeadless?: boolean }) {
  return isHeadless ? null : <App />;
}
