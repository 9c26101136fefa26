import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/TesselImageComponent';
import { number } from '@/designsystem/styles/styleReaders';
import type { Action } from '@/network/wire/Action';
import type { PrimitiveCard } from '@/network/wire/CardValue';
import type { ImageValue } from '@/network/wire/ImageValue';
import { actuatedNormalize, actuatedNormalizeVertical } from '@/platform/system/scaling';
import { CardMapper } from './CardMapper';
import { ValueType } from './ValueType';

const cardTypes: ReadonlySet<string | undefined> = new Set([
  ValueType.RICH_ACTION_CARD,
  ValueType.RICH_CARD,
  ValueType.TOGGLE_CARD,
  ValueType.PERMISSION_CARD,
  ValueType.ERROR_CARD,
  ValueType.BANK_ACCOUNT_CARD,
  ValueType.GRID_MINI_CARD,
  ValueType.PRIMITIVE_CARD,
]);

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

const styles = StyleSheet.create({ centred: { alignItems: 'center' } });
