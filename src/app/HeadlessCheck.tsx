import { App } from './App';

/**
 * Renders nothing if Android has started the process for a background task, which has no screen.
 * This component is in a file of its own, so that the views of the app are only loaded when it is
 * rendered.
 */
export function HeadlessCheck({ isHeadless }: { isHeadless?: boolean }) {
  return isHeadless ? null : <App />;
}
