import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { number } from '@/designsystem/styles/styleReaders';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { PrimitiveCard } from '@/network/wire/card';
import type { CreditCardWidgetData } from '@/network/wire/showcase';
import type { ImageValue } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { actuatedNormalize, actuatedNormalizeVertical } from '@/platform/system/windowSize';
import { ActionArea } from '@/serverPages/cards/ActionArea';
import { ButtonViewWithActionHandler } from '@/serverPages/cards/CardButtons';
import { ValueMapper, ValueType } from '@/serverPages/cards/ValueMapper';
import { placeName } from '../TappablePicture';

/** The picture of the user's card, above a row of actions. */
export function CreditCardWidget({
  widgetData,
  onLayoutWidgetItem,
}: WidgetProps<CreditCardWidgetData>) {
  const { formatViewStylesForUI } = useStyles();
  const { viewType, style, primaryImage, cardActionButton, subWidget } = widgetData;
  return (
    <View style={formatViewStylesForUI(style)} onLayout={onLayoutWidgetItem}>
      <View style={styles.picture}>
        {primaryImage ? (
          <TesselImageComponent
            value={primaryImage}
            resizeMode="contain"
            width={actuatedNormalize(number(primaryImage.width) ?? 0)}
            height={actuatedNormalizeVertical(number(primaryImage.height) ?? 0)}
            style={styles.top}
          />
        ) : null}
        {viewType === 'ACTIVE_CARD' && cardActionButton ? (
          <View style={styles.button}>
            <ButtonViewWithActionHandler button={cardActionButton} />
          </View>
        ) : null}
      </View>
      <Row {...subWidget?.data} />
    </View>
  );
}

type RowProps = NonNullable<NonNullable<CreditCardWidgetData['subWidget']>['data']>;

function Row({ gap, renderableComponents }: RowProps) {
  const entries = listOf(renderableComponents).filter(({ value }) => value);
  return (
    <View style={[styles.row, styles.top, { gap: gap || undefined }]}>
      {entries.map(({ value, action }, index) => (
        <ActionArea
          key={index}
          action={action}
          label={isNameless(value) ? placeName(index, entries.length) : undefined}
          style={styles.entry}
        >
          {ValueMapper(value)}
        </ActionArea>
      ))}
    </View>
  );
}

function isNameless(value: ImageValue | PrimitiveCard = {}): boolean {
  return value.type === ValueType.IMAGE_VALUE && !(value as ImageValue).alternateText;
}

const styles = StyleSheet.create({
  picture: { alignItems: 'center' },
  top: { marginTop: actuatedNormalizeVertical(isIOS ? 16 : 0) },
  button: {
    position: 'absolute',
    bottom: isIOS ? 10 : 16,
    left: 0,
    right: 0,
    zIndex: 2,
    alignItems: 'center',
  },
  row: { flexDirection: 'row', justifyContent: 'center' },
  entry: { flexShrink: 1 },
});
