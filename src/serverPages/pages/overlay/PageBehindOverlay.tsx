import { useIsFocused } from '@react-navigation/native';
import { useState, type PropsWithChildren } from 'react';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import type { PageNudges } from '@/network/wire/page';
import { PassingOverlay, type PassingProps } from './OverlayWidget';

interface Props extends PropsWithChildren, Omit<PassingProps, 'onEnd'> {
  overlay: PageNudges['OVERLAY'];
}

/** Shows the overlay of a page first, if it has one, and then the page. */
export function PageBehindOverlay({ overlay, children, ...look }: Props) {
  const { card, onOverlayShown } = useOverlay(overlay);
  return card ? (
    <ErrorBoundary key={overlay?.nudgeId} fallback={children}>
      <PassingOverlay {...card} {...look} onEnd={onOverlayShown} />
    </ErrorBoundary>
  ) : (
    children
  );
}

/**
 * Finds the overlay to show now, if any. An overlay is shown once, and only begins when its screen
 * is in front.
 */
function useOverlay(overlay: PageNudges['OVERLAY']) {
  const isInFront = useIsFocused();
  const [last, setLast] = useState<{ nudgeId?: string; isOver: boolean }>();
  const card = overlay?.widget?.data?.card?.value;
  const nudgeId = overlay?.nudgeId;
  const isLast = last?.nudgeId === nudgeId;

  if (card && isInFront && !(last && isLast)) {
    setLast({ nudgeId, isOver: false });
  }
  return {
    card: last && isLast && !last.isOver ? card : undefined,
    onOverlayShown: () => setLast({ nudgeId, isOver: true }),
  };
}
