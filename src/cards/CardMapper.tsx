import type { ComponentType, ReactElement } from 'react';
import type { Action } from '@/network/wire/Action';
import type { PrimitiveCard } from '@/network/wire/CardValue';
import { propsByCardType, propsByViewType, type AnyCard } from './cardProps';
import { findCardView, type CardKind } from './cardViews';

const propsByKind = { ...propsByCardType, ...propsByViewType };

/**
 * The view of a card. A `cardType` with a view of its own decides, then the `viewType`; every other
 * card is a primitive one.
 */
export function CardMapper(
  card: PrimitiveCard,
  dataId?: string,
  cardAction?: Action,
): ReactElement | null {
  const kind = kindOf(card);
  // Only the kind ties a view to its props, which a lookup by a variable can't show.
  const View = findCardView(kind) as ComponentType<object> | undefined;
  if (!View || isHidden(kind, card)) {
    return null;
  }
  const props = propsByKind[kind]({ card, dataId, cardAction });
  return <View key={kind === 'TOGGLE_CARD' ? String(isSwitchedOn(card)) : undefined} {...props} />;
}

function kindOf({ cardType, viewType }: PrimitiveCard): CardKind {
  if (cardType && Object.hasOwn(propsByCardType, cardType)) {
    return cardType as keyof typeof propsByCardType;
  }
  return viewType && Object.hasOwn(propsByViewType, viewType)
    ? (viewType as keyof typeof propsByViewType)
    : 'PRIMITIVE_CARD';
}

/** The app doesn't ask for the phone's own numbers. */
function isHidden(kind: CardKind, { permissionType }: AnyCard): boolean {
  return kind === 'PERMISSION_CARD' && permissionType === 'READ_PHONE_NUMBERS';
}

/** What the server holds. When it changes, the switch starts anew from it. */
function isSwitchedOn({ toggleButton }: AnyCard): boolean {
  return Boolean(toggleButton?.selected?.fallbackValue);
}
