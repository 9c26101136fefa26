import type { ComponentType } from 'react';
import { lazyView } from '@/platform/view/lazyView';
import type { CardProps } from './cardProps';
import { PrimitiveCardView } from './PrimitiveCardView';
import { RichCardView } from './RichCardView';

export type CardKind = keyof CardProps;
type CardViews = { [Kind in CardKind]?: ComponentType<CardProps[Kind]> };

const views: CardViews = {
  PRIMITIVE_CARD: PrimitiveCardView,
  RICH_CARD: RichCardView,
  RICH_ACTION_CARD: lazyView(async () => (await import('./RichActionCardView')).RichActionCardView),
};

/** A feature brings the view of one kind of card. The first one stays. */
export function registerCardView<Kind extends CardKind>(kind: Kind, view: CardViews[Kind]): void {
  views[kind] ??= view;
}

/** Nothing for a kind that nobody has brought a view for. */
export function findCardView<Kind extends CardKind>(kind: Kind): CardViews[Kind] {
  return views[kind];
}
