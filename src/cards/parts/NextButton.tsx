import { StyleSheet, View } from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { useSingleTap } from '@/actions/useTapAction';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { tesselDimension } from '@/designsystem/tokens/tesselDimension';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import { ActionLoader } from './ActionLoader';

/** The button at the end of a card. A loader stands in for it while its call runs. */
export function NextButton({ value, action }: RenderableComponent<ButtonValue>) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  return actionHandler.actionState.isLoading ? (
    <View style={[styles.centred, styles.loader]}>
      <ActionLoader />
    </View>
  ) : (
    <View style={styles.centred}>
      <TesselButton value={value} isDisabled={!action} onClick={() => tap(action)} />
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  loader: {
    paddingHorizontal: tesselDimension.normalizeHorizontal(5),
    paddingVertical: tesselDimension.normalizeVertical(5),
  },
});
