import type { AccessibilityActionEvent, KeyDownEvent } from 'react-native';
import { dragSubstitute } from '@/designsystem/layout/dragSubstitute';
import { ownEntry } from '@/platform/json';
import type { Side } from './stackRules';

/** What throws the top card off: keys, and the actions of a phone's screen reader. */
const sides: Readonly<Record<string, Side>> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  decrement: -1,
  increment: 1,
};

/**
 * Makes a deck one button for those who can't drag. It stands for the card on top, and so keeps the
 * focus while cards come and go.
 */
export function throwSubstitute(throwTop: (side: Side) => void, onPress: () => void) {
  const throwBy = (name: string, otherwise?: () => void) => {
    const side = ownEntry(sides, name);
    return side ? throwTop(side) : otherwise?.();
  };
  return {
    ...dragSubstitute(onPress),
    accessibilityActions: [
      { name: 'activate' },
      { name: 'increment', label: 'Next' },
      { name: 'decrement', label: 'Next, to the left' },
    ],
    onAccessibilityAction: ({ nativeEvent }: AccessibilityActionEvent) =>
      throwBy(nativeEvent.actionName, onPress),
    onKeyDown: ({ nativeEvent }: KeyDownEvent) => throwBy(nativeEvent.key),
  };
}
