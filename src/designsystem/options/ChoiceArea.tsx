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

/** What people press to choose something, or to tick it. */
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
 * The same around content with buttons of its own. Inside the choice nobody could reach them without
 * touching the screen, so the choice itself lies behind the content.
 */
export function ChoiceAreaAround({ style, children, ...area }: AroundProps) {
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      // A disabled area would have its buttons announced as disabled too.
      onPress={area.disabled ? undefined : area.onPress}
      style={style}
    >
      <ChoiceArea
        {...area}
        // Else VoiceOver would touch what lies in the middle of the content.
        onAccessibilityTap={area.disabled ? undefined : area.onPress}
        style={StyleSheet.absoluteFill}
      />
      {children}
    </Pressable>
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
