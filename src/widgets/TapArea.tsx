import type { PropsWithChildren } from 'react';
import { Pressable } from 'react-native';

/** Takes presses only while there is something to do; else those around it get them. */
export function TapArea({ onTap, children }: PropsWithChildren<{ onTap?: () => void }>) {
  return onTap ? (
    <Pressable role="button" onPress={onTap}>
      {children}
    </Pressable>
  ) : (
    children
  );
}
