import { galleryGroups, type GalleryGroup } from './entries';
import type { GalleryEntry } from './GalleryEntry';

/** Screens of the gallery's navigator; their parameters are those of the page's address too. */
export type GalleryRoutes = {
  Groups: undefined;
  Group: { gallery: string };
  /** An entry that covers the screen. */
  Entry: { gallery: string; entry: string };
};

export function findGroup({ gallery }: { gallery: string }): GalleryGroup | undefined {
  return galleryGroups.find(({ id }) => id === gallery);
}

export function findEntry(params: GalleryRoutes['Entry']): GalleryEntry | undefined {
  return findGroup(params)?.entries.find(({ name }) => name === params.entry);
}
