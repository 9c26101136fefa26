import { StyleSheet, View } from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { useSingleTap } from '@/actions/useTapAction';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { Action } from '@/network/wire/action';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { listOf } from '@/platform/json';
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

interface Props {
  buttons?: readonly RenderableComponent<ButtonValue>[];
  onActionButtonClicked?: (action: Action) => void;
}

/** The small buttons in a row at the end of a card. */
export function ActionButtons({ buttons, onActionButtonClicked }: Props) {
  const shown = listOf(buttons);
  return shown.length > 0 ? (
    <View style={actionButtonsStyles.row}>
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

const actionButtonsStyles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: tesselDimension.normalizeHorizontal(4),
    marginLeft: tesselDimension.normalizeHorizontal(10),
  },
});

interface ButtonViewWithActionHandlerProps {
  button: RenderableComponent<ButtonValue>;
  /** Its place in the list; nothing of its look or work depends on it. */
  index?: number;
  /** Gets the action in place of the button's own handler. */
  onActionButtonClicked?: (action: Action) => void;
}

/** One button of a card. It shows how its own action fares, whatever the others do. */
export function ButtonViewWithActionHandler({
  button,
  onActionButtonClicked,
}: ButtonViewWithActionHandlerProps) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  const press = onActionButtonClicked ?? tap;
  return (
    <TesselButton
      value={button.value}
      isLoading={actionHandler.actionState.isLoading}
      onClick={() => button.action && press(button.action)}
    />
  );
}
