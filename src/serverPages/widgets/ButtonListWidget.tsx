/*
 * Draws a widget's buttons in a row that wraps, or a lone button without the row and without the
 * widget's style. In both cases a press passes the action and a copy of its parameters to a tap
 * hook. The lone button also shows the loading state of its handler, while a button in a row can
 * come with a view for sharing.
 */
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import type { ButtonListData, WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap, useTapAction } from '@/serverPages/actions/useTapAction';
import { useShareView } from '@/serverPages/sharing/useShareView';

/** A row of buttons, or a single one, which shows a spinner while its action runs. */
export function ButtonListWidget({ widgetData }: Pick<WidgetProps<ButtonListData>, 'widgetData'>) {
  // This hook has to run before the early return, because React needs the same hooks in each
  // render, even when the list changes from one button to several.
  const { formatViewStylesForUI } = useStyles();
  const buttons = listOf(widgetData.buttonList);
  const [button] = buttons;
  // An empty list doesn't end here: it goes on to a row without buttons, which still gets the
  // widget's style.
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
  // The tap must use the same handler whose `isLoading` the button shows, or the spinner wouldn't
  // belong to the action that was started.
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

/** Each button in a row has its own action handler, so it doesn't wait for the other buttons. */
function ButtonInRow({ value, action }: RenderableComponent<ButtonValue>) {
  const tap = useTapAction();
  const { shareView, startSharing } = useShareView();
  // With a share context, the view to share is drawn in the same wrapper, before the button, and
  // the wrapper isn't stretched even if the button's style has `flex: 1`.
  const shareContext = action?.params?.dataAction?.shareContext;
  return (
    <View style={value?.style?.flex === 1 && !shareContext && styles.stretched}>
      {shareContext && shareView(shareContext)}
      <TesselButton
        value={value}
        isDisabled={value?.disabled}
        onClick={() => tap(action, { ...action?.params }, undefined, startSharing)}
      />
    </View>
  );
}

/**
 * The wrapper is the direct child of the row, so it needs `flex: 1` itself for the button to take
 * up the free width.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
  stretched: { flex: 1 },
});
