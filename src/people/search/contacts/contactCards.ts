import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { ButtonValue, ImageValue, RichTextValue } from '@/network/wire/value';
import { getRecentTxnBody } from '@/people/payees/transactionLines';
import { isIOS } from '@/platform/system/platform';
import type { ContactDetails } from './ContactDetails';
import type { ContactProviderType } from './contactList';

/** The card that a row of a contact list shows. */
export interface ContactCard extends Omit<RichCard, 'icon'> {
  icon?: ImageValue;
}

type RenderCard = (contact: ContactDetails) => ContactCard;

/** The card of a person who can be paid. It shows the last payment between them and the user. */
export const getDefaultRenderCard: RenderCard = (contact) => {
  const { name, number, description, latestTransaction, next } = contact;
  const isSelfPay = name?.toLowerCase() === 'self pay';
  const lastPayment = latestTransaction?.epochTimestamp && getRecentTxnBody(latestTransaction);
  return {
    ...cardOf(contact, textOf(name), textOf(number, description?.value), isSelfPay),
    body: lastPayment ? [lastPayment] : undefined,
    next: next ? { ...next, action: withName(next.action, contact) } : undefined,
  };
};

/**
 * The card of a person whose phone can be recharged. If it was recharged before, the number is
 * shown beside the name.
 */
export const getRechargeRenderCard: RenderCard = (contact) => {
  const { name, number, title, description, next } = contact;
  const isRechargedBefore = contact.type === 'PRE_FETCHED';
  return {
    ...cardOf(
      contact,
      textOf(isRechargedBefore ? nameAndNumber(contact) : name, title?.value),
      textOf(isRechargedBefore ? description?.value?.text : number, description?.value),
    ),
    next: next?.action ? { ...next, action: withName(next.action, contact) } : undefined,
  };
};

/** The card of a person who can be asked for an invite. */
export const getWhitelistedRenderCard: RenderCard = (contact) => ({
  ...cardOf(contact, textOf(contact.name), textOf(contact.number)),
  next: {
    value: requestButton,
    action: {
      type: 'KVCBC__WL_REQUEST_INVITE',
      params: { receiverPhoneNo: contact.sanitizedNumber },
      tracking: {},
      loginType: 'LOGIN_NOT_REQUIRED',
    },
  },
});

export const renderCard: Readonly<Record<ContactProviderType, RenderCard>> = {
  SEND_MONEY: getDefaultRenderCard,
  RECHARGE: getRechargeRenderCard,
  WHITELISTED: getWhitelistedRenderCard,
};

const { normalizeHorizontal } = tesselDimension;

const requestButton: ButtonValue = {
  type: 'RichButtonValue',
  title: 'Request',
  buttonViewType: 'OUTLINE',
  buttonTextWeight: 'semibold',
  buttonTextSize: normalizeHorizontal(14),
  buttonTextLineHeight: normalizeHorizontal(20),
  style: {
    alignItems: 'center',
    justifyContent: 'center',
    height: 36,
    paddingLeft: 12,
    paddingRight: 12,
    paddingTop: 0,
    paddingBottom: 0,
  },
};

const LONGEST_NAME = 8;

function nameAndNumber({ name, number = '' }: ContactDetails): string {
  const letters = Array.from(name?.trim() ?? '');
  if (letters.length === 0) {
    return number.trim();
  }
  const end = letters.length > LONGEST_NAME ? '..' : '';
  return `${letters.slice(0, LONGEST_NAME).join('')}${end} • ${number.trim()}`;
}

function cardOf(
  contact: ContactDetails,
  title: RichTextValue,
  description: RichTextValue,
  isSelfPay = false,
): ContactCard {
  return {
    type: 'RICH_CARD',
    orientation: 'LANDSCAPE',
    title: { value: title },
    description: { value: description },
    style: contact.style,
    iconSize: 'MEDIUM',
    ...(contact.photoUri ? photoOf(contact, isSelfPay) : initialOf(contact)),
  };
}

const textOf = (text?: string | null, value?: RichTextValue): RichTextValue => ({
  text: text?.trim(),
  noOfLines: 1,
  style: value?.style,
});

const initialOf = ({ name }: ContactDetails): Partial<ContactCard> => ({
  avatar: { charToShow: Array.from(name?.trim() ?? '')[0]?.toUpperCase() },
});

const isAddress = (photo: string | undefined) => photo?.includes(':') ?? false;

/**
 * A picture from a card is a small icon, while a photo from the phone fills its box. An iPhone may
 * return the data of a photo instead of its address.
 */
function photoOf(
  { photoUri, isPhotoOfCard }: ContactDetails,
  isSelfPay: boolean,
): Partial<ContactCard> {
  const source =
    isIOS && !isPhotoOfCard && !isAddress(photoUri)
      ? `data:image/jpeg;base64,${photoUri}`
      : photoUri;
  const side = isPhotoOfCard ? 20 : 40;
  return {
    icon: {
      source,
      width: side,
      height: side,
      containerViewType: isSelfPay ? undefined : 'SQUARE',
      style: { borderColor: tesselColors.gray[200] },
    },
    iconBackgroundColor: tesselColors.black,
  };
}

/** Tells the server the name by which the user knows the contact. */
const withName = (action: Action | undefined, { name }: ContactDetails): Action | undefined =>
  action && {
    ...action,
    params: {
      ...action.params,
      requestContext: { ...action.params?.requestContext, name: name?.trim() },
    },
  };
