/**
 * Props for a view that is meant to be dragged. People who can't drag can press it with a screen
 * reader or a keyboard, while a normal tap does nothing.
 */
export function dragSubstitute(onPress: () => void) {
  return {
    accessible: true,
    role: 'button',
    accessibilityActions: [{ name: 'activate' }],
    onAccessibilityAction: onPress,
    // On iOS, the action above only appears in a menu.
    onAccessibilityTap: onPress,
    onClick: ({ nativeEvent }: { nativeEvent: object }) => {
      if (isFromKeyboard(nativeEvent)) {
        onPress();
      }
    },
  } as const;
}

/** Clicks by a mouse or finger have a `detail`, which counts the taps. */
function isFromKeyboard(click: object): boolean {
  return !('detail' in click && click.detail);
}
