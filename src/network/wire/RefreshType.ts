/** How a page request treats a copy at hand: drops it, shows it and fetches too, or is content. */
export type RefreshType = 'HARD_REFRESH' | 'SOFT_REFRESH' | 'NO_REFRESH';
