import { useState } from 'react';
import { beginLaunch } from '@/launch/beginLaunch';
import { lazyView } from '@/platform/view/lazyView';
import { Pages } from '../Pages';
import { openingState } from './openingState';
import { prepareSession } from './prepareSession';

const Gallery = lazyView(async () => (await import('@/gallery/Gallery')).Gallery);
const PhoneStatusPage = lazyView(async () => (await import('./PhoneStatusPage')).PhoneStatusPage);

const query = new URLSearchParams(globalThis.location?.search);

/** A page that the browser's address asks for needs somebody who may see it. */
export async function launch(): Promise<void> {
  if (query.has('page')) {
    await prepareSession();
  }
  if (!query.has('alone')) {
    await beginLaunch();
  }
}

/**
 * What a local build opens: the app, or what the browser's address asks for. `?page=/demo/one` is a
 * page over the home tab, with `&alone` a page without tabs and launch, `?phone` the phone's status,
 * `?gallery` the gallery of views and `?gallery=buttons` one of its groups.
 */
export function DevelopmentPages() {
  const [isGalleryOpen, setGalleryOpen] = useState(query.has('gallery'));
  if (isGalleryOpen) {
    return <Gallery onClose={() => setGalleryOpen(false)} />;
  }
  return query.has('phone') || query.has('gallery') ? (
    <PhoneStatusPage onOpenGallery={() => setGalleryOpen(true)} />
  ) : (
    <Pages initialState={openingState(query)} />
  );
}
