/*
 * Builds buttons and the slots that hold them: results of `button` go as a list into `buttonSlot`,
 * which wraps them all in a single widget.
 */
import type { Action } from '@/network/wire/Action';
import type { ButtonListData } from '@/network/wire/ButtonListData';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { SlotLayoutParams } from '@/network/wire/LayoutParams';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import type { Slot } from '@/network/wire/Slot';
import { slot } from './slot.ts';
import { widget } from './widget.ts';

type Button = RenderableComponent<ButtonValue>;

/** A solid one unless the options say another kind. */
export function button(title: string, action?: Action, options: ButtonValue = {}): Button {
  // Options are spread last, so `{ buttonViewType: 'OUTLINE' }` replaces SOLID, and a `title`
  // among them would replace the argument.
  return { value: { buttonViewType: 'SOLID', title, ...options }, action };
}

export function buttonSlot(
  elementId: string,
  buttonList: Button[],
  layoutParams?: SlotLayoutParams,
): Slot {
  const data: ButtonListData = { buttonList };
  return slot(elementId, widget('BUTTON_LIST_WIDGET', data), layoutParams);
}
