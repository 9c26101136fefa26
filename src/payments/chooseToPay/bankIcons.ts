import { staticImage } from '@/platform/assets/staticImage';

/** For banks without a badge of their own. */
export const DEFAULT_CARD_IMAGE = staticImage('upi_accounts/default_zeni_card.png');

/** The badge of the bank with this code. */
export function getIconByBankCode(_bankCode?: string): string {
  return DEFAULT_CARD_IMAGE;
}
