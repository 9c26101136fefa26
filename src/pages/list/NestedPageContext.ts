import { createContext } from 'react';

/** Set inside the list of a page: pages that stand there, such as the body of a tab, are parts. */
export const NestedPageContext = createContext(false);
