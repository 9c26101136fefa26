import type { ComponentType, ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { number } from '@/designsystem/styles/styleReaders';
import type { Action } from '@/network/wire/action';
import type { PrimitiveCard } from '@/network/wire/card';
import type { ImageValue } from '@/network/wire/value';
import { actuatedNormalize, actuatedNormalizeVertical } from '@/platform/system/windowSize';
import {
  findCardView,
  propsByCardType,
  propsByViewType,
  type AnyCard,
  type CardKind,
} from './cardViews';

const cards = {
  PRIMITIVE_CARD: 'PrimitiveCard',
  RICH_CARD: 'RichCard',
  RICH_ACTION_CARD: 'RichActionCard',
  TOGGLE_CARD: 'ToggleCard',
  PERMISSION_CARD: 'PermissionCard',
  ERROR_CARD: 'ErrorCard',
  BANK_ACCOUNT_CARD: 'BankAccountCard',
  GRID_MINI_CARD: 'GridMiniCard',
} as const;
const cardTypes: ReadonlySet<string | undefined> = new Set(Object.values(cards));

/** The `type` of each value that lists and widgets can draw. */
export const ValueType = {
  ...cards,
  IMAGE_VALUE: 'ImageValue',
  LOTTIE_VALUE: 'LottieValue',
} as const;
export type ValueType = (typeof ValueType)[keyof typeof ValueType];

/** Draws a value in a list or widget. Only pictures and cards are drawn. */
export function ValueMapper(
  value: ImageValue | PrimitiveCard | null | undefined,
  dataId?: string,
  cardAction?: Action,
): ReactElement | null {
  if (value?.type === ValueType.IMAGE_VALUE) {
    return <CentredPicture value={value as ImageValue} />;
  }
  return value && cardTypes.has(value.type)
    ? CardMapper(value as PrimitiveCard, dataId, cardAction)
    : null;
}

function CentredPicture({ value }: { value: ImageValue }) {
  const width = number(value.width);
  const height = number(value.height);
  return (
    <View style={styles.centred}>
      <TesselImageComponent
        value={{
          ...value,
          width: width && actuatedNormalize(width),
          height: height && actuatedNormalizeVertical(height),
        }}
        resizeMode="contain"
      />
    </View>
  );
}

const propsByKind = { ...propsByCardType, ...propsByViewType };

/**
 * Draws a card. Its `cardType` decides which view is used, if that type has a view of its own, and
 * otherwise its `viewType`. All other cards are drawn as primitive cards.
 */
export function CardMapper(
  card: PrimitiveCard,
  dataId?: string,
  cardAction?: Action,
): ReactElement | null {
  const kind = kindOf(card);
  // TypeScript can't tell that this view and the props below belong to the same kind of card.
  const View = findCardView(kind) as ComponentType<object> | undefined;
  if (!View || isHidden(kind, card)) {
    return null;
  }
  const props = propsByKind[kind]({ card, dataId, cardAction });
  return <View {...props} />;
}

function kindOf({ cardType, viewType }: PrimitiveCard): CardKind {
  if (cardType && Object.hasOwn(propsByCardType, cardType)) {
    return cardType as keyof typeof propsByCardType;
  }
  return viewType && Object.hasOwn(propsByViewType, viewType)
    ? (viewType as keyof typeof propsByViewType)
    : 'PRIMITIVE_CARD';
}

/** The app asks for this permission together with others, and shows no card for it. */
function isHidden(kind: CardKind, { permissionType }: AnyCard): boolean {
  return kind === 'PERMISSION_CARD' && permissionType === 'READ_PHONE_NUMBERS';
}

const styles = StyleSheet.create({ centred: { alignItems: 'center' } });
