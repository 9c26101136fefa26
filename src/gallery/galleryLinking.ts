import type { LinkingOptions } from '@react-navigation/native';
import { findEntry, findGroup, type GalleryRoutes } from './GalleryRoutes';

/**
 * In the browser the address tells what is shown: `?gallery=buttons` is a group, and a sheet is
 * `?gallery=sheets&entry=` with its name.
 */
export const galleryLinking: LinkingOptions<GalleryRoutes> = {
  prefixes: [],
  getStateFromPath: (path) => {
    const query = new URLSearchParams(path.split('?')[1]);
    const gallery = query.get('gallery') ?? '';
    const entry = query.get('entry') ?? '';
    const routes = [
      { name: 'Groups' },
      findGroup({ gallery }) && { name: 'Group', params: { gallery } },
      findEntry({ gallery, entry }) && { name: 'Entry', params: { gallery, entry } },
    ];
    return { routes: routes.filter((route) => route !== undefined) };
  },
  getPathFromState: ({ routes, index = routes.length - 1 }) => {
    const query = new URLSearchParams(location.search);
    query.delete('entry');
    Object.entries({ gallery: '', ...routes[index]?.params }).forEach(([name, value]) =>
      query.set(name, value),
    );
    return `${location.pathname}?${query}`;
  },
};
