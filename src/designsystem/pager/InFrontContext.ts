import { createContext } from 'react';

/**
 * Whether the page of a pager that a view stands on is in front. Keys reach no other page: what takes
 * the focus there has `tabIndex={isInFront ? 0 : -1}`.
 */
export const InFrontContext = createContext(true);
