import { StyleSheet, View } from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { useSingleTap } from '@/actions/useTapAction';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { ButtonListData } from '@/network/wire/ButtonListData';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import type { WidgetProps } from '@/network/wire/WidgetProps';
import { listOf } from '@/platform/json/listOf';
import { ButtonInRow } from './ButtonInRow';

/** A single button, which shows that its action runs, or a row of buttons. */
export function ButtonListWidget({ widgetData }: Pick<WidgetProps<ButtonListData>, 'widgetData'>) {
  const { formatViewStylesForUI } = useStyles();
  const buttons = listOf(widgetData.buttonList);
  const [button] = buttons;
  if (button && buttons.length === 1) {
    return <SingleButton {...button} />;
  }
  return (
    <View style={[styles.row, formatViewStylesForUI(widgetData.style)]}>
      {buttons.map((entry, index) => (
        <ButtonInRow key={index} {...entry} />
      ))}
    </View>
  );
}

function SingleButton({ value, action }: RenderableComponent<ButtonValue>) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  return (
    <TesselButton
      value={value}
      isDisabled={value?.disabled}
      isLoading={actionHandler.actionState.isLoading}
      onClick={() => tap(action, { ...action?.params })}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
});
