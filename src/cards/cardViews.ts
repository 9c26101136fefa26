import type { ComponentType } from 'react';

import type { CardProps } from './cardProps';

import { lazyView } from '@/platform/view/lazyView';

export type CardKind = keyof CardProps;
type CardViews = { [Kind in CardKind]?: ComponentType<CardProps[Kind]> };

const views: CardViews = {
  PRIMITIVE_CARD: lazyView<CardProps['PRIMITIVE_CARD']>(
    async () => (await import('./PrimitiveCardView')).PrimitiveCardView,
  ),
  RICH_CARD: lazyView<CardProps['RICH_CARD']>(
    async () => (await import('./RichCardView')).RichCardView,
  ),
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
