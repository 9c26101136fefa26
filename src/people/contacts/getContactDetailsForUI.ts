import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight as ServerFontWeight } from '@/network/wire/style';

/** Builds the card for a contact of the phone. */
export function getContactDetailsForUI({ name, number }: { name: string; number: string }) {
  return {
    type: 'PrimitiveCard',
    title: {
      value: {
        text: name,
        showClipboard: false,
        style: {
          color: tesselPalette.color_gray_800,
          fontWeight: ServerFontWeight.medium,
          fontSize: 16,
        },
      },
    },
    avatar: { type: '', charToShow: name },
    description: {
      value: {
        text: number.replace(/^\+91/, ''),
        showClipboard: false,
        style: {
          color: tesselPalette.color_gray_600,
          fontWeight: ServerFontWeight.normal,
          fontSize: 14,
        },
      },
    },
    requestContext: { paymentAddress: number.replace('+91', ''), mode: 'MOBILE_NUMBER' },
    style: { paddingVertical: 12, alignItems: 'center' },
  };
}
