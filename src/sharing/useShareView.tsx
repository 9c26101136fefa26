import type { ReactNode } from 'react';
import type { ShareContext } from '@/network/wire/action';

export interface ShareView {
  /** Draws the context's picture where nobody sees it, to be captured. */
  shareView: (context: ShareContext) => ReactNode;
  /** The same for what the caller draws. */
  shareCustomView: (draw: () => ReactNode) => ReactNode;
  /** From the request until the share has ended; the view to capture may be drawn only then. */
  isReadyToShareView: boolean;
  startSharing: (context: ShareContext) => void;
}

/** Shares a picture that is drawn on the phone for the purpose. */
export function useShareView(): ShareView {
  return {
    shareView: () => null,
    shareCustomView: () => null,
    isReadyToShareView: false,
    startSharing: () => undefined,
  };
}
