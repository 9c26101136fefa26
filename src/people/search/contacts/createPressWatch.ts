import type { GestureResponderEvent } from 'react-native';
import type { ContactDetails } from './ContactDetails';

export type PressWatch = ReturnType<typeof createPressWatch>;

/**
 * Knows whom a press means. While a finger is down its row may be reused, or answers may move the
 * rows, and a browser then presses whoever has come under the finger.
 */
export function createPressWatch() {
  let touched: ContactDetails | undefined;
  return {
    /** A finger comes down on somebody. */
    touch: (contact: ContactDetails) => {
      touched = contact;
    },
    /** The press arrives at somebody's row: whom it means. */
    meant: (contact: ContactDetails, event?: GestureResponderEvent): ContactDetails =>
      (isByFinger(event) && touched) || contact,
  };
}

/** Keyboards and screen readers press without one. A browser counts how often the pointer clicked. */
function isByFinger(event?: GestureResponderEvent): boolean {
  const { touches, detail }: { touches?: unknown; detail?: unknown } = event?.nativeEvent ?? {};
  return Boolean(touches ?? detail);
}
