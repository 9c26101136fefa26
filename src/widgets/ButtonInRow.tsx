import { StyleSheet, View } from 'react-native';
import { useTapAction } from '@/actions/useTapAction';
import { TesselButton } from '@/designsystem/button/TesselButton';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import { reportMissing } from '@/platform/services/reportMissing';

/** Has a handler of its own, and so waits for no other button of its row. */
export function ButtonInRow({ value, action }: RenderableComponent<ButtonValue>) {
  const tap = useTapAction();
  const sharesPicture = Boolean(action?.params?.dataAction?.shareContext);
  return (
    <View style={value?.style?.flex === 1 && !sharesPicture && styles.stretched}>
      <TesselButton
        value={value}
        isDisabled={value?.disabled}
        onClick={() => tap(action, { ...action?.params }, undefined, reportNoShare)}
      />
    </View>
  );
}

/** Nothing draws the pictures that buttons share yet. */
function reportNoShare(): void {
  reportMissing({ service: 'useShareView' });
}

const styles = StyleSheet.create({ stretched: { flex: 1 } });
