import { lazy, Suspense, useState } from 'react';

import { PhoneStatusPage } from './PhoneStatusPage';

// The bundler drops what a constant condition rules out, so the comparison stands here in full: no
// release contains the gallery. Elsewhere it is a part of its own, loaded when it opens.
const Gallery =
  process.env.EXPO_PUBLIC_ENVIRONMENT === 'production'
    ? undefined
    : lazy(async () => ({ default: (await import('@/gallery/Gallery')).Gallery }));

/** The phone's status; a local build shows the gallery of views too. */
export function StartPage() {
  const [isGalleryOpen, setGalleryOpen] = useState(isGalleryAsked);
  if (Gallery && isGalleryOpen) {
    return (
      <Suspense>
        <Gallery onClose={() => setGalleryOpen(false)} />
      </Suspense>
    );
  }
  return <PhoneStatusPage onOpenGallery={Gallery && (() => setGalleryOpen(true))} />;
}

/** The browser's address opens the gallery: `?gallery`, or one of its groups by `?gallery=buttons`. */
function isGalleryAsked(): boolean {
  return new URLSearchParams(globalThis.location?.search).has('gallery');
}
