import { useState, type PropsWithChildren } from 'react';
import { createViewTracker } from './createViewTracker';
import { ViewTrackerContext } from './useViewTracker';

/** Stands around the list of a page. Its listeners are no drawn state: they redraw nothing. */
export function ViewTrackerProvider({ children }: PropsWithChildren) {
  const [tracker] = useState(createViewTracker);
  return <ViewTrackerContext value={tracker}>{children}</ViewTrackerContext>;
}
