import { createContext } from 'react';

/** Whether the page around a view is a copy that the app has kept: what came with it has had its turn. */
export const PageCopyContext = createContext<boolean | undefined>(undefined);
