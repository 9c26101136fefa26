import type { ComponentType } from 'react';
import type { OwnCodeDetails } from '@/network/wire/action';

/** What a picture of the user's own code is for. */
export type CardPurpose = 'DOWNLOAD' | 'SHARE';

export interface OwnCodePictureProps {
  purpose: CardPurpose;
  details: OwnCodeDetails;
  /** The phone has said whether pictures may be saved. */
  onPermission: (isBlocked: boolean) => void;
  onCaptured: () => void;
  onEnd: () => void;
}

let pictureView: ComponentType<OwnCodePictureProps> | undefined;

/** The feature that draws codes brings the view that makes a picture of one and hands it over. */
export function registerOwnCodePicture(view: ComponentType<OwnCodePictureProps>): void {
  pictureView ??= view;
}

export const findOwnCodePicture = () => pictureView;
