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

/** What a value in a list or widget is, by its `type`. */
export const ValueType = {
  ...cards,
  IMAGE_VALUE: 'ImageValue',
  LOTTIE_VALUE: 'LottieValue',
} as const;
export type ValueType = (typeof ValueType)[keyof typeof ValueType];

/** The view of a value in a list or widget: a picture, a card, or nothing. */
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

/** Asked for along with the others, but not shown. */
function isHidden(kind: CardKind, { permissionType }: AnyCard): boolean {
  return kind === 'PERMISSION_CARD' && permissionType === 'READ_PHONE_NUMBERS';
}

const styles = StyleSheet.create({ centred: { alignItems: 'center' } });
