/**
 * Makes a view a button for those who can't drag: screen readers and keyboards press it, while a
 * plain tap does nothing.
 */
export function dragSubstitute(onPress: () => void) {
  return {
    accessible: true,
    role: 'button',
    accessibilityActions: [{ name: 'activate' }],
    onAccessibilityAction: onPress,
    // iOS lists that action in a menu alone.
    onAccessibilityTap: onPress,
    onClick: ({ nativeEvent }: { nativeEvent: object }) => {
      if (isFromKeyboard(nativeEvent)) {
        onPress();
      }
    },
  } as const;
}

/** A mouse or a finger gives a click that counts its taps. */
function isFromKeyboard(click: object): boolean {
  return !('detail' in click && click.detail);
}
