import type { ReactNode } from 'react';

/** One view in one of its kinds or states. */
export interface GalleryEntry {
  name: string;
  /** The server record that the view is drawn from. */
  record?: unknown;
  draw: () => ReactNode;
  /** Whether the view covers the screen. The gallery then opens it as a screen of its own. */
  ownScreen?: boolean;
}

export interface GalleryGroup {
  /** The group's name in the page's address, as in `?gallery=buttons`. */
  id: string;
  title: string;
  entries: readonly GalleryEntry[];
}
