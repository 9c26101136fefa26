import { useEffect } from 'react';
import { MESSAGE_EVENT, TOKEN_EVENT, type PushMessage } from '@/native/contracts/push';
import { onNativeEvent } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { useChangeOfUser } from '@/session/AuthSlice';
import { getSession, userOf, watchForReset } from '@/session/session';

/**
 * Keeps this phone registered for its user's messages, and takes those that come in front. The first
 * pages come before the code for either.
 */
export function useNotification(): void {
  const change = useChangeOfUser();
  useEffect(() => register(), [change]);
  useEffect(() => {
    const stops = [
      onNativeEvent<string>('FirebaseMessaging', TOKEN_EVENT, register),
      onNativeEvent<PushMessage>('FirebaseMessaging', MESSAGE_EVENT, take),
    ];
    return () => stops.forEach((stop) => stop());
  }, []);
}

function register(newToken?: string): void {
  unawaited(async () => (await import('./pushToken')).registerForPushes(newToken));
}

function take(message: PushMessage): void {
  const isSameUser = watchUser();
  unawaited(async () => (await import('./messageInFront')).takeMessage(message, isSameUser));
}

/**
 * Tells whether the same user still uses the app: nobody else may see the message. Who leaves is
 * forgotten before the session changes, and notifications are taken away only once.
 */
function watchUser(): () => boolean {
  const hasUserLeft = watchForReset();
  const user = userOf(getSession());
  return () => !hasUserLeft() && userOf(getSession()) === user;
}
