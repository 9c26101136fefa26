import type { RichActionCard } from '@/network/wire/CardValue';
import type { ImageValue } from '@/network/wire/ImageValue';

/** What an error screen shows: a card with one picture at most. */
export interface ErrorScreenData extends RichActionCard {
  icon?: ImageValue;
}
