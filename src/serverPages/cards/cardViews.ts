import type { ComponentType } from 'react';
import type { Action } from '@/network/wire/action';
import type { PermissionCard, RichActionCard, ToggleCard } from '@/network/wire/card';
import { lazyView } from '@/platform/ui/lazyView';
import { PrimitiveCardView } from './PrimitiveCardView';
import { RichCardView } from './RichCardView';
import { VerticalCard } from './VerticalCard';

export type CardKind = keyof CardProps;
type CardViews = { [Kind in CardKind]?: ComponentType<CardProps[Kind]> };

/** Other folders register the views of these cards. All other views are in the table below. */
type RegisteredKind =
  | 'BALANCE_CARD'
  | 'ERROR_CARD'
  | 'UPI_LITE_HOME'
  | 'UPI_LITE_PROFILE'
  | 'UPI_LITE_CHECK_BALANCE';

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
} satisfies Record<Exclude<CardKind, RegisteredKind>, unknown>;

/** Adds a feature's view for one kind of card. A view that is already there is not replaced. */
export function registerCardView<Kind extends RegisteredKind>(
  kind: Kind,
  view: CardViews[Kind],
): void {
  views[kind] ??= view;
}

/** Returns undefined if no feature has registered a view for this kind. */
export function findCardView<Kind extends CardKind>(kind: Kind): CardViews[Kind] {
  return views[kind];
}

/** Any card of a server record. */
export type AnyCard = RichActionCard & ToggleCard & PermissionCard;

interface CardInput {
  card: AnyCard;
  /** The data id of the slot or list that holds the card. */
  dataId?: string;
  /** The action that a tap on the whole card runs. */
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

const wholeCard = ({ card }: CardInput): AnyCard => card;
const noticeProps = ({ card }: CardInput) => ({ ...pick(card, rich), type: '' });
const walletProps = ({ card, cardAction }: CardInput): AnyCard & { cardAction?: Action } =>
  cardAction ? { ...card, cardAction } : card;

/** Picks the props for the view of a card whose `cardType` decides which view is used. */
export const propsByCardType = {
  KEY_VALUE_V2: ({ card }: CardInput) =>
    pick(card, [...base, 'next', 'statusText', 'buttons', 'footerCTA', 'actionButtons', 'body']),
  SCALABLE_TITLE: ({ card, dataId }: CardInput) => ({
    ...pick(card, [...base, 'renderableAvatar']),
    dataId,
  }),
  ANNOUNCEMENT: noticeProps,
  WINNER_LIST: noticeProps,
  VERTICAL_GRID_CARD: ({ card, dataId }: CardInput) => ({
    ...pick(card, [...base, 'tagValue', 'body', 'renderableAvatar']),
    dataId,
  }),
  VERTICAL_GRID_CARD_V2: wholeCard,
  HORIZONTAL_ACTION_CARD: wholeCard,
  BALANCE_CARD: walletProps,
  UPI_LITE_HOME: walletProps,
  UPI_LITE_PROFILE: walletProps,
  UPI_LITE_CHECK_BALANCE: walletProps,
};

/** Picks the props for the view of a card whose `viewType` decides which view is used. */
export const propsByViewType = {
  RICH_CARD: ({ card, dataId }: CardInput) => ({ ...pick(card, rich), dataId }),
  PERMISSION_CARD: ({ card }: CardInput) =>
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
  RICH_ACTION_CARD: ({ card }: CardInput) =>
    pick(card, [...rich, 'buttons', 'footerCTA', 'buttonListOrientationType']),
  TOGGLE_CARD: ({ card }: CardInput) => pick(card, [...plain, 'tagValue', 'toggleButton']),
  ERROR_CARD: ({ card }: CardInput) => ({ richActionCardProps: card as RichActionCard }),
  BANK_ACCOUNT_CARD: ({ card }: CardInput) => ({
    ...pick(card, [...rich, 'buttons', 'footerCTA']),
    type: '',
  }),
  GRID_MINI_CARD: ({ card, dataId }: CardInput) => ({
    ...pick(card, [...base, 'tagValue', 'renderableAvatar']),
    dataId,
  }),
  TITLE_TAG_VALUE: ({ card, dataId }: CardInput) => ({
    ...pick(card, [...base, 'tagValue', 'body', 'next']),
    dataId,
  }),
  PRIMITIVE_CARD: ({ card, dataId }: CardInput) => ({
    ...pick(card, [...base, 'tagValue', 'body', 'renderableAvatar']),
    dataId,
  }),
};

type Tables = typeof propsByCardType & typeof propsByViewType;
/** The props of each kind of card's view. */
type CardProps = { [Kind in keyof Tables]: ReturnType<Tables[Kind]> };

function pick<Field extends keyof AnyCard>(card: AnyCard, fields: readonly Field[]) {
  return Object.fromEntries(
    fields.filter((field) => card[field] !== undefined).map((field) => [field, card[field]]),
  ) as Pick<AnyCard, Field>;
}
