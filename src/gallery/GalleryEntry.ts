import type { ReactNode } from 'react';

/** One view in one of its kinds or states, as the gallery shows it. */
export interface GalleryEntry {
  name: string;
  /** The server record that the view is drawn from. */
  record?: unknown;
  draw: () => ReactNode;
  /** The view covers the screen: the gallery opens it as a route of its own. */
  ownScreen?: boolean;
}

export interface GalleryGroup {
  /** Opens the group by the page's address, as in `?gallery=buttons`. */
  id: string;
  title: string;
  entries: readonly GalleryEntry[];
}
