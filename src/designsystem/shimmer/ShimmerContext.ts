import { createContext } from 'react';

/** While a page loads it asks the views on it, by `showShimmer`, to show placeholders. */
export const ShimmerContext = createContext({ showShimmer: false });
