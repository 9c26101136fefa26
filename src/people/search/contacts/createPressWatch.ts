import type { GestureResponderEvent } from 'react-native';
import type { ContactDetails } from './ContactDetails';

export type PressWatch = ReturnType<typeof createPressWatch>;

/**
 * Finds out whom the user wants to press. While a finger is down, its row may be reused for another
 * contact, or new results may move the rows. A browser then presses the row that is under the
 * finger at the end.
 */
export function createPressWatch() {
  let touched: ContactDetails | undefined;
  return {
    /** To be called when a finger touches the row of a contact. */
    touch: (contact: ContactDetails) => {
      touched = contact;
    },
    /** Returns the contact whom the user meant by a press on the row of `contact`. */
    findTarget: (contact: ContactDetails, event?: GestureResponderEvent): ContactDetails =>
      (isByFinger(event) && touched) || contact,
  };
}

/**
 * Whether a press came from a finger, and not from a keyboard or screen reader. In a browser,
 * `detail` counts the clicks of the pointer.
 */
function isByFinger(event?: GestureResponderEvent): boolean {
  const { touches, detail }: { touches?: unknown; detail?: unknown } = event?.nativeEvent ?? {};
  return Boolean(touches ?? detail);
}
