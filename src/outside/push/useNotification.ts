import { useEffect } from 'react';
import { MESSAGE_EVENT, TOKEN_EVENT, type PushMessage } from '@/native/contracts/push';
import { onNativeEvent } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { useChangeOfUser } from '@/session/AuthSlice';
import { getSession, userOf, watchForReset } from '@/session/session';

/**
 * Keeps this phone registered for the messages of its user, and handles those that arrive while the
 * app is in front. The code for both is loaded later, so that the first pages don't wait for it.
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
 * Returns a function that tells whether the same user still uses the app, because nobody else may
 * see the message. The session alone doesn't tell. When another user signs in, the notifications of
 * the last one are removed before the session changes, and one that is shown in between would stay.
 */
function watchUser(): () => boolean {
  const hasUserLeft = watchForReset();
  const user = userOf(getSession());
  return () => !hasUserLeft() && userOf(getSession()) === user;
}
