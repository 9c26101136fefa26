import { StyleSheet, View } from 'react-native';

import { useActionHandler } from '@/actions/useActionHandler';
import { TesselButton } from '@/designsystem/button/TesselButton';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import { reportMissing } from '@/platform/services/reportMissing';

/** Has a handler of its own, and so waits for no other button of its row. */
export function ButtonInRow({ value, action }: RenderableComponent<ButtonValue>) {
  const { handler } = useActionHandler();
  const sharesPicture = Boolean(action?.params?.dataAction?.shareContext);
  return (
    <View style={value?.style?.flex === 1 && !sharesPicture && styles.stretched}>
      <TesselButton
        value={value}
        isDisabled={value?.disabled}
        onClick={() =>
          action && void handler(action, { ...action.params }, undefined, reportNoShare)
        }
      />
    </View>
  );
}

/** Nothing draws the pictures that buttons share yet. */
function reportNoShare(): void {
  reportMissing({ service: 'useShareView' });
}

const styles = StyleSheet.create({ stretched: { flex: 1 } });
