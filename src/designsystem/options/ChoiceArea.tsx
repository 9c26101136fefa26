import { Platform, Pressable, type KeyDownEvent, type PressableProps } from 'react-native';

interface Props extends Omit<PressableProps, 'onPress' | 'onKeyDown'> {
  role: 'radio' | 'checkbox';
  isChecked?: boolean;
  onPress: () => void;
}

/** What people press to choose something, or to tick it. */
export function ChoiceArea({ isChecked = false, onPress, ...area }: Props) {
  return (
    <Pressable
      {...area}
      aria-checked={isChecked}
      onPress={onPress}
      onKeyDown={isBrowser && !area.disabled ? (event) => pressBySpace(event, onPress) : undefined}
    />
  );
}

const isBrowser = Platform.OS === 'web';

/** In a browser the toolkit lets Space press buttons only; Enter presses everything. */
function pressBySpace(event: KeyDownEvent, press: () => void): void {
  const { key, repeat } = event.nativeEvent as KeyDownEvent['nativeEvent'] & { repeat?: boolean };
  if (key === ' ' && event.target === event.currentTarget) {
    // Else the page would scroll.
    event.preventDefault();
    if (!repeat) {
      press();
    }
  }
}
