import { createContext } from 'react';

/**
 * Whether the page around a view comes from the app's cache. Views on such a page must not repeat
 * what they do once for each answer of the server.
 */
export const PageCopyContext = createContext<boolean | undefined>(undefined);
