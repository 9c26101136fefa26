import type { Transaction } from '@/db/tables';
import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { SearchDataProviderType } from '@/network/wire/search';

/** Somebody in a list of contacts: of the phone, from a card of the server's, or just a number. */
export interface ContactDetails extends Pick<RichCard, 'title' | 'description' | 'next' | 'style'> {
  /** Tells them apart within their list. */
  id?: string;
  name?: string | null;
  /** As its source writes it; of some cards a payment address. */
  number?: string;
  /** An address, or what the phone gives: on iOS the bytes of a JPEG as Base64 text. */
  photoUri?: string;
  /** The photo is the address that a card brought. Any other is the phone's, whoever it belongs to. */
  isPhotoOfCard?: boolean;
  /** Where they come from; contacts of the phone name no source. */
  type?: SearchDataProviderType;
  latestTransaction?: Transaction;
  /** What choosing them does, where they bring an action of their own. */
  action?: Action;
  /** Whom to pay, as the server's card names them. */
  requestContext?: Record<string, unknown>;
  /** The number as the server knows it, of somebody who can be invited. */
  sanitizedNumber?: string;
}

export interface ContactSection {
  /** Without one its contacts follow on those before them. */
  title: string;
  data: readonly ContactDetails[];
}
