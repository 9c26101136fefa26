import type { Action } from '@/network/wire/action';
import { ownEntry, textOf } from '@/platform/json';
import { convertToYYMMFormat } from '@/serverPages/forms/dates/typedDate';
import { reportCardDetails, Upswing } from './Upswing';

/** Gets the card's number and expiry date from the partner, as a text that fills in a form. */
export async function copyCardDetailUpswing({ params }: Action): Promise<string | undefined> {
  reportCardDetails('FETCH_DEETS_INIT');
  const details = await Upswing.copyCardDetailUpswing(textOf(params?.deeplink));
  return details && cardFormText(details, params?.callbackAction);
}

/** The parameters of the callback action have the names of the form's fields. */
export function cardFormText(details: string, callbackAction?: Action): string {
  const [cardNumber = '', expiry = ''] = details.split('#');
  const card = { cardNumber, cardExpiry: convertToYYMMFormat(expiry) };
  const start = callbackAction?.type === 'CLIENT_COPY_AND_CLEAR_CLIPBOARD' ? 'initForm###' : '';
  const fields = Object.keys(callbackAction?.params ?? {});
  return start + fields.map((name) => `${name}=${ownEntry(card, name) ?? ''}`).join('&');
}
