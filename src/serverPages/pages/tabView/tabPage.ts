import { createContext } from 'react';

interface TabPage {
  url: string;
  /** Fetches the page of this tab again. Refreshing the whole screen would fetch all tabs. */
  refresh: () => void;
}

/** The tab page that a view is on. `undefined` if the view isn't on the page of a tab. */
export const TabPageContext = createContext<TabPage | undefined>(undefined);
