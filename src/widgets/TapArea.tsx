import type { PropsWithChildren } from 'react';
import { Pressable } from 'react-native';
import { useTapAction } from '@/actions/useTapAction';
import type { Action } from '@/network/wire/Action';

/** Takes presses only while it has an action; else those around it get them. */
export function TapArea({ action, children }: PropsWithChildren<{ action?: Action | null }>) {
  return action ? <LiveArea action={action}>{children}</LiveArea> : children;
}

function LiveArea({ action, children }: PropsWithChildren<{ action: Action }>) {
  const tap = useTapAction();
  return (
    <Pressable role="button" onPress={() => tap(action)}>
      {children}
    </Pressable>
  );
}
