import type { EmbeddedPageProps } from './EmbeddedPage';

export function EmbeddedPage({ address, title }: EmbeddedPageProps) {
  return (
    <iframe
      src={address}
      title={title}
      loading="lazy"
      sandbox="allow-scripts allow-same-origin allow-popups allow-popups-to-escape-sandbox allow-presentation"
      allow="fullscreen"
      style={{ flex: 1, border: 0 }}
    />
  );
}
