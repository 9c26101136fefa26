import type { ShareType } from '@/designsystem/feedback/ShareType';
import type { ImageValue } from './ImageValue';

/** What a share action gives away. */
export interface ShareContext {
  text?: { text?: string };
  image?: ImageValue;
  /** A ready picture; wins over `image`. */
  base64ImageString?: string;
  /** Straight to one app, and there to one number. */
  shareSingle?: boolean;
  shareSocialType?: string;
  shareMobileNumber?: string;
  /** `QR` and `SCREENSHOT` capture what is on screen. */
  shareType?: ShareType;
}

/** What the share sheet is opened with. */
export interface ShareRequest {
  title?: string;
  message?: string;
  /** Address of a picture; a `data:` address carries the picture itself. */
  url?: string;
  /** Straight to one app, and there to one number. */
  shareSingle?: boolean;
  social?: string;
  mobileNumber?: string;
}
