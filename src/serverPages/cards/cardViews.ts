import type { ComponentType } from 'react';
import type { Action } from '@/network/wire/action';
import type { PermissionCard, RichActionCard, ToggleCard } from '@/network/wire/card';
import { lazyView } from '@/platform/ui/lazyView';
import { PrimitiveCardView } from './PrimitiveCardView';
import { RichCardView } from './RichCardView';
import { VerticalCard } from './VerticalCard';

export type CardKind = keyof CardProps;
type CardViews = { [Kind in CardKind]?: ComponentType<CardProps[Kind]> };

const views: CardViews = {
  PRIMITIVE_CARD: PrimitiveCardView,
  RICH_CARD: RichCardView,
  RICH_ACTION_CARD: lazyView(async () => (await import('./RichActionCardView')).RichActionCardView),
  BANK_ACCOUNT_CARD: lazyView(
    async () => (await import('./BankAccountCardView')).BankAccountCardView,
  ),
  KEY_VALUE_V2: lazyView(async () => (await import('./KeyValueCard')).KeyValueCard),
  SCALABLE_TITLE: lazyView(async () => (await import('./TitleCards')).ScalableTitle),
  ANNOUNCEMENT: lazyView(async () => (await import('./TitleCards')).AnnouncementCard),
  WINNER_LIST: lazyView(async () => (await import('./TitleCards')).WinnerListCard),
  TITLE_TAG_VALUE: lazyView(async () => (await import('./TitleCards')).TitleTagCard),
  GRID_MINI_CARD: lazyView(async () => (await import('./GridCards')).GridMiniCard),
  VERTICAL_GRID_CARD: VerticalCard,
  VERTICAL_GRID_CARD_V2: lazyView(async () => (await import('./GridCards')).VerticalCardV2),
  HORIZONTAL_ACTION_CARD: lazyView(async () => (await import('./GridCards')).HorizontalActionCard),
  TOGGLE_CARD: lazyView(async () => (await import('./SettingCards')).ToggleCardView),
  PERMISSION_CARD: lazyView(async () => (await import('./SettingCards')).PermissionCardView),
};

/** A feature brings the view of one kind of card. The first one stays. */
export function registerCardView<Kind extends CardKind>(kind: Kind, view: CardViews[Kind]): void {
  views[kind] ??= view;
}

/** Nothing for a kind that nobody has brought a view for. */
export function findCardView<Kind extends CardKind>(kind: Kind): CardViews[Kind] {
  return views[kind];
}

/** Any card of a server record. */
export type AnyCard = RichActionCard & ToggleCard & PermissionCard;

interface Shown {
  card: AnyCard;
  /** Of the slot or list that holds the card. */
  dataId?: string;
  /** What a tap on the whole card does. */
  cardAction?: Action;
}

const plain = [
  'icon',
  'iconBackgroundColor',
  'iconSize',
  'superTitle',
  'title',
  'description',
  'style',
  'orientation',
  'avatar',
] as const;
const base = [...plain, 'backgroundImage'] as const;
const rich = [
  ...base,
  'tagValue',
  'next',
  'statusText',
  'subStatusText',
  'actionButtons',
  'body',
] as const;

const whole = ({ card }: Shown): AnyCard => card;
const notice = ({ card }: Shown) => ({ ...pick(card, rich), type: '' });
const liteBalance = ({ card, cardAction }: Shown): AnyCard & { cardAction?: Action } =>
  cardAction ? { ...card, cardAction } : card;

/** What the view of a card gets when its `cardType` decides: these fields of the card and no others. */
export const propsByCardType = {
  KEY_VALUE_V2: ({ card }: Shown) =>
    pick(card, [...base, 'next', 'statusText', 'buttons', 'footerCTA', 'actionButtons', 'body']),
  SCALABLE_TITLE: ({ card, dataId }: Shown) => ({
    ...pick(card, [...base, 'renderableAvatar']),
    dataId,
  }),
  ANNOUNCEMENT: notice,
  WINNER_LIST: notice,
  VERTICAL_GRID_CARD: ({ card, dataId }: Shown) => ({
    ...pick(card, [...base, 'tagValue', 'body', 'renderableAvatar']),
    dataId,
  }),
  VERTICAL_GRID_CARD_V2: whole,
  HORIZONTAL_ACTION_CARD: whole,
  BALANCE_CARD: liteBalance,
  UPI_LITE_HOME: liteBalance,
  UPI_LITE_PROFILE: liteBalance,
  UPI_LITE_CHECK_BALANCE: liteBalance,
};

/** The same where the `viewType` decides. */
export const propsByViewType = {
  RICH_CARD: ({ card, dataId }: Shown) => ({ ...pick(card, rich), dataId }),
  PERMISSION_CARD: ({ card }: Shown) =>
    pick(card, [
      'icon',
      'superTitle',
      'title',
      'description',
      'tagValue',
      'style',
      'iconBackgroundColor',
      'isPermissionGranted',
    ]),
  RICH_ACTION_CARD: ({ card }: Shown) =>
    pick(card, [...rich, 'buttons', 'footerCTA', 'buttonListOrientationType']),
  TOGGLE_CARD: ({ card }: Shown) => pick(card, [...plain, 'tagValue', 'toggleButton']),
  ERROR_CARD: ({ card }: Shown) => ({ richActionCardProps: card as RichActionCard }),
  BANK_ACCOUNT_CARD: ({ card }: Shown) => ({
    ...pick(card, [...rich, 'buttons', 'footerCTA']),
    type: '',
  }),
  GRID_MINI_CARD: ({ card, dataId }: Shown) => ({
    ...pick(card, [...base, 'tagValue', 'renderableAvatar']),
    dataId,
  }),
  TITLE_TAG_VALUE: ({ card, dataId }: Shown) => ({
    ...pick(card, [...base, 'tagValue', 'body', 'next']),
    dataId,
  }),
  PRIMITIVE_CARD: ({ card, dataId }: Shown) => ({
    ...pick(card, [...base, 'tagValue', 'body', 'renderableAvatar']),
    dataId,
  }),
};

type Tables = typeof propsByCardType & typeof propsByViewType;
/** What the view of each kind of card receives. */
type CardProps = { [Kind in keyof Tables]: ReturnType<Tables[Kind]> };

function pick<Field extends keyof AnyCard>(card: AnyCard, fields: readonly Field[]) {
  return Object.fromEntries(
    fields.filter((field) => card[field] !== undefined).map((field) => [field, card[field]]),
  ) as Pick<AnyCard, Field>;
}
