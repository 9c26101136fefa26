import type { ComponentType } from 'react';
import type { OwnCodeDetails } from '@/network/wire/action';

/** Whether the picture of the user's own code is saved or shared. */
export type CardPurpose = 'DOWNLOAD' | 'SHARE';

export interface OwnCodePictureProps {
  purpose: CardPurpose;
  details: OwnCodeDetails;
  /**
   * Called when the phone has answered whether pictures may be saved. `isBlocked` means that only
   * the phone's settings can allow it.
   */
  onPermission: (isBlocked: boolean) => void;
  onCaptured: () => void;
  onEnd: () => void;
}

let pictureView: ComponentType<OwnCodePictureProps> | undefined;

/**
 * `money/ownCode` registers its view here, which saves or shares the code. Widgets can't import
 * that view themselves, because `serverPages` must not import from `money`.
 */
export function registerOwnCodePicture(view: ComponentType<OwnCodePictureProps>): void {
  pictureView ??= view;
}

export const findOwnCodePicture = () => pictureView;
