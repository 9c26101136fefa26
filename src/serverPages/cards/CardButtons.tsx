import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { Action } from '@/network/wire/action';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { ActionLoader } from './ActionLoader';

interface NextButtonProps extends RenderableComponent<ButtonValue> {
  hasWhiteLoader?: boolean;
}

/** The button at the end of a card. Without a title and an action, it is only a picture. */
export function NextButton(next: NextButtonProps) {
  const { value, action } = next;
  // In a browser, even a disabled button would keep taps on the picture from reaching the card.
  return !action && value?.image && !value.title ? (
    <NextPicture {...value} />
  ) : (
    <ButtonWithLoader {...next} />
  );
}

function NextPicture({ image, style }: ButtonValue) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <View style={[styles.centred, formatViewStylesForUI(style)]}>
      <TesselImageComponent value={image} />
    </View>
  );
}

/** While the call of the button runs, a loader replaces the button. */
function ButtonWithLoader({ value, action, hasWhiteLoader }: NextButtonProps) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  return actionHandler.actionState.isLoading ? (
    <View style={[styles.centred, styles.loader]}>
      <ActionLoader isWhite={hasWhiteLoader} />
    </View>
  ) : (
    <View style={styles.centred}>
      <TesselButton value={value} isDisabled={!action} onClick={() => tap(action)} />
    </View>
  );
}

interface ActionButtonsProps {
  buttons?: readonly RenderableComponent<ButtonValue>[];
  onActionButtonClicked?: (action: Action) => void;
}

/** The row of small buttons at the end of a card. */
export function ActionButtons({ buttons, onActionButtonClicked }: ActionButtonsProps) {
  const shown = listOf(buttons);
  return shown.length > 0 ? (
    <View style={styles.row}>
      {shown.map((button, index) => (
        <ButtonViewWithActionHandler
          key={index}
          button={button}
          onActionButtonClicked={onActionButtonClicked}
        />
      ))}
    </View>
  ) : null;
}

interface CardButtonProps {
  button: RenderableComponent<ButtonValue>;
  /** Receives the action when the button is pressed. By default the button runs it itself. */
  onActionButtonClicked?: (action: Action) => void;
}

/** One button of a card. It has its own action handler, so it shows only its own loading state. */
export function ButtonViewWithActionHandler({ button, onActionButtonClicked }: CardButtonProps) {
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

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  loader: { paddingHorizontal: normalizeHorizontal(5), paddingVertical: normalizeVertical(5) },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'stretch',
    alignItems: 'center',
    gap: normalizeHorizontal(4),
    marginLeft: normalizeHorizontal(10),
  },
});
