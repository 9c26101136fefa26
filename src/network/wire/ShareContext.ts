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
  shareType?: 'QR' | 'SCREENSHOT' | 'NATIVE';
}
