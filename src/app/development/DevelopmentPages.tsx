import { useEffect, useState } from 'react';

import { openingState, START_PAGE } from './openingState';
import { prepareSession } from './prepareSession';
import { Pages } from '../Pages';

import { readStoredPage } from '@/pages/cache/readPage';
import { lazyView } from '@/platform/view/lazyView';

const Gallery = lazyView(async () => (await import('@/gallery/Gallery')).Gallery);
const PhoneStatusPage = lazyView(async () => (await import('./PhoneStatusPage')).PhoneStatusPage);

/**
 * What a local build opens: its pages with a user signed in, or what the browser's address asks
 * for. `?page=/demo/one` is a page, `?phone` the phone's status, `?gallery` the gallery of views
 * and `?gallery=buttons` one of its groups.
 */
export function DevelopmentPages() {
  const [query] = useState(() => new URLSearchParams(globalThis.location?.search));
  const [isGalleryOpen, setGalleryOpen] = useState(query.has('gallery'));
  if (isGalleryOpen) {
    return <Gallery onClose={() => setGalleryOpen(false)} />;
  }
  return query.has('phone') || query.has('gallery') ? (
    <PhoneStatusPage onOpenGallery={() => setGalleryOpen(true)} />
  ) : (
    <SignedInPages query={query} />
  );
}

function SignedInPages({ query }: { query: URLSearchParams }) {
  const [isPrepared, setPrepared] = useState(false);
  useEffect(() => {
    // With its copy in memory, the page is there in the first drawing.
    const preparation = [prepareSession(), readStoredPage(START_PAGE)];
    void Promise.allSettled(preparation).then(() => setPrepared(true));
  }, []);
  return isPrepared && <Pages initialState={openingState(query)} />;
}
