import type { ImageValue } from '@/network/wire/ImageValue';
import { isIOS } from '@/platform/system/platform';

/** Tells a picture to people who don't see it. One without a text is decoration, and skipped. */
export function describePicture({ alternateText }: ImageValue) {
  return alternateText
    ? ({
        // Android finds a described view without it, and with it would part the picture from the
        // button that it names.
        accessible: isIOS,
        role: 'img',
        'aria-label': alternateText,
      } as const)
    : undefined;
}
