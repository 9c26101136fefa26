import type { ComponentType } from 'react';
import type { OwnCodeDetails } from '@/network/wire/action';

/** What happens with the picture of the user's own code. */
export type CardPurpose = 'DOWNLOAD' | 'SHARE';

export interface OwnCodePictureProps {
  purpose: CardPurpose;
  details: OwnCodeDetails;
  /**
   * The phone has answered whether pictures may be saved. If blocked, only its settings can allow it.
   */
  onPermission: (isBlocked: boolean) => void;
  onCaptured: () => void;
  onEnd: () => void;
}

let pictureView: ComponentType<OwnCodePictureProps> | undefined;

/**
 * `money/ownCode` registers its view here, which saves or shares the code. Widgets can't import that
 * view themselves, because `serverPages` must not import from `money`.
 */
export function registerOwnCodePicture(view: ComponentType<OwnCodePictureProps>): void {
  pictureView ??= view;
}

export const findOwnCodePicture = () => pictureView;
