import { useActionHandler } from '@/actions/useActionHandler';
import { useSingleTap } from '@/actions/useTapAction';
import { TesselButton } from '@/designsystem/button/TesselButton';
import type { Action } from '@/network/wire/Action';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';

interface Props {
  button: RenderableComponent<ButtonValue>;
  /** Its place in the list; nothing of its look or work depends on it. */
  index?: number;
  /** Gets the action in place of the button's own handler. */
  onActionButtonClicked?: (action: Action) => void;
}

/** One button of a card. It shows how its own action fares, whatever the others do. */
export function ButtonViewWithActionHandler({ button, onActionButtonClicked }: Props) {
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
