import { StyleSheet, View } from 'react-native';
import { tesselDimension } from '@/designsystem/tokens/tesselDimension';
import type { Action } from '@/network/wire/Action';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import { listOf } from '@/platform/json/listOf';
import { ButtonViewWithActionHandler } from './ButtonViewWithActionHandler';

interface Props {
  buttons?: readonly RenderableComponent<ButtonValue>[];
  onActionButtonClicked?: (action: Action) => void;
}

/** The small buttons in a row at the end of a card. */
export function ActionButtons({ buttons, onActionButtonClicked }: Props) {
  const shown = listOf(buttons);
  return shown.length > 0 ? (
    <View style={styles.row}>
      {shown.map((button, index) => (
        <ButtonViewWithActionHandler
          key={index}
          button={button}
          index={index}
          onActionButtonClicked={onActionButtonClicked}
        />
      ))}
    </View>
  ) : null;
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: tesselDimension.normalizeHorizontal(4),
    marginLeft: tesselDimension.normalizeHorizontal(10),
  },
});
