import { StyleSheet, View } from 'react-native';

import { ButtonView } from '../button/ButtonView';
import type { ImageView } from '../image/ImageComponent';

import type { Action } from '@/network/wire/Action';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';

interface Props {
  buttons: readonly RenderableComponent<ButtonValue>[];
  onAction?: (action: Action) => void;
  CustomImageComponent?: ImageView;
}

export function InlineButtons({ buttons, onAction, CustomImageComponent }: Props) {
  return (
    <View style={styles.row}>
      {buttons.map(
        (button, index) =>
          button?.value && (
            <ButtonView
              key={index}
              value={button.value}
              isLoading={false}
              CustomImageComponent={CustomImageComponent}
              onClick={() => button.action && onAction?.(button.action)}
            />
          ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 2 },
});
