import type { ComponentRef, PropsWithChildren, Ref } from 'react';
import {
  Platform,
  Pressable,
  StyleSheet,
  type KeyDownEvent,
  type PressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native';

interface Props extends Omit<PressableProps, 'onPress' | 'onKeyDown'> {
  role: 'radio' | 'checkbox' | 'switch' | 'tab' | 'button';
  isChecked?: boolean;
  onPress: () => void;
  ref?: Ref<ComponentRef<typeof View>>;
}

/** An area that users press to choose or tick something. */
export function ChoiceArea({ isChecked = false, onPress, ...area }: Props) {
  const isButton = area.role === 'button';
  const isTab = area.role === 'tab';
  return (
    <Pressable
      {...area}
      aria-checked={isButton || isTab ? undefined : isChecked}
      aria-selected={isTab ? isChecked : undefined}
      onPress={onPress}
      onKeyDown={
        isBrowser && !isButton && !area.disabled
          ? (event) => pressBySpace(event, onPress)
          : undefined
      }
    />
  );
}

interface AroundProps extends PropsWithChildren, Omit<Props, 'children' | 'style'> {
  style?: StyleProp<ViewStyle>;
}

/**
 * A `ChoiceArea` around content that has buttons of its own. If these were inside the area, screen
 * readers and keyboards couldn't reach them. So the area lies behind the content.
 */
export function ChoiceAreaAround({ style, children, ...area }: AroundProps) {
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      // With `disabled`, screen readers would announce the buttons in the content as disabled too.
      onPress={area.disabled ? undefined : area.onPress}
      style={style}
    >
      <ChoiceArea
        {...area}
        // Without this, VoiceOver would tap whatever is in the middle of the content.
        onAccessibilityTap={area.disabled ? undefined : area.onPress}
        style={StyleSheet.absoluteFill}
      />
      {children}
    </Pressable>
  );
}

const isBrowser = Platform.OS === 'web';

/** In a browser, React Native lets Space press buttons only, while Enter presses everything. */
function pressBySpace(event: KeyDownEvent, press: () => void): void {
  const { key, repeat } = event.nativeEvent as KeyDownEvent['nativeEvent'] & { repeat?: boolean };
  if (key === ' ' && event.target === event.currentTarget) {
    // Space would also scroll the page.
    event.preventDefault();
    if (!repeat) {
      press();
    }
  }
}
