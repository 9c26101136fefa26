import { createContext } from 'react';

interface TabPage {
  url: string;
  /** Fetches the page of this tab anew. A refresh of the whole screen would renew all tabs. */
  refresh: () => void;
}

/** The page of the tab around a view; none on a page that is a screen of its own. */
export const TabPageContext = createContext<TabPage | undefined>(undefined);
