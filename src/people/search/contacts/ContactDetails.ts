import type { Transaction } from '@/db/tables';
import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { SearchDataProviderType } from '@/network/wire/search';

/** An entry in a list of contacts: a contact of the phone, a person on a card, or just a number. */
export interface ContactDetails extends Pick<RichCard, 'title' | 'description' | 'next' | 'style'> {
  /** Unique within the list. */
  id?: string;
  name?: string | null;
  /** The number as its source writes it. On some cards, this is a payment address. */
  number?: string;
  /** The address of the photo. On iOS, it may also be the data of a JPEG as Base64 text. */
  photoUri?: string;
  /** Whether the photo comes from a card. People on cards may also have a photo from the phone. */
  isPhotoOfCard?: boolean;
  /** The provider that this entry comes from. Undefined for contacts of the phone. */
  type?: SearchDataProviderType;
  latestTransaction?: Transaction;
  /** The action that choosing this entry runs, if its card has one of its own. */
  action?: Action;
  /** Tells the amount page whom to pay, if the server's card says so. */
  requestContext?: Record<string, unknown>;
  /** The number as the server knows it. It is only set for people who can be invited. */
  sanitizedNumber?: string;
}

export interface ContactSection {
  /** If this is empty, the section has no heading. */
  title: string;
  data: readonly ContactDetails[];
}
