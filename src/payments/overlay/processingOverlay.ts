import type { CredDetails } from '@/network/wire/npci';
import type { OverlayCard } from '@/network/wire/receipt';

/** What the payment page shows once the PIN is in. */
export function getPostCLOverlayWidgetData(
  _request: CredDetails,
  _purposeCode?: string,
): OverlayCard {
  return {};
}
