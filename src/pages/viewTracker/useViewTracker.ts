import { createContext, useContext } from 'react';
import type { ViewTracker } from './createViewTracker';

export const ViewTrackerContext = createContext<ViewTracker | undefined>(undefined);

export function useViewTracker(): ViewTracker {
  const tracker = useContext(ViewTrackerContext);
  if (!tracker) {
    throw new Error('useViewTracker must be used within a ViewTrackerProvider');
  }
  return tracker;
}
