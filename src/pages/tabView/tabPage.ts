import { createContext } from 'react';

interface TabPage {
  url: string;
  /** Has the tab's own page fetched anew, where the parameters of the screen would renew all tabs. */
  refresh: () => void;
}

/** The page of the tab around a view; none on a page that is a screen of its own. */
export const TabPageContext = createContext<TabPage | undefined>(undefined);
