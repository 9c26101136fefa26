/*
 * Draws a row of buttons from a list of server records and hands the action of a pressed button to
 * the caller. `listOf` prepares the list, and each record with a value becomes a `ButtonView`.
 */
import { StyleSheet, View } from 'react-native';
import type { Action } from '@/network/wire/Action';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import { listOf } from '@/platform/json/listOf';
import { ButtonView } from '../button/ButtonView';
import type { ImageView } from '../image/ImageComponent';

interface Props {
  buttons: readonly RenderableComponent<ButtonValue>[];
  onAction?: (action: Action) => void;
  CustomImageComponent?: ImageView;
}

/**
 * A record without a value draws nothing but still uses up its index, so the keys of the other
 * buttons don't depend on it. A press does nothing if the record has no action or the caller gave
 * no `onAction`.
 */
export function InlineButtons({ buttons, onAction, CustomImageComponent }: Props) {
  return (
    <View style={styles.row}>
      {listOf(buttons).map(({ value, action }, index) =>
        value ? (
          <ButtonView
            key={index}
            value={value}
            isLoading={false}
            CustomImageComponent={CustomImageComponent}
            onClick={() => action && onAction?.(action)}
          />
        ) : null,
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 2 },
});
