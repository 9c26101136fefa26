import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import { unawaited } from '@/platform/async';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';

/**
 * Asks the server about a typed text. Each new `question` object is sent once, if no other one
 * follows within `wait` milliseconds. A question that got no answer is sent again when the phone is
 * back online. The returned function drops the current question.
 */
export function useLookup<Question extends Record<string, unknown>>(
  action: Action | undefined,
  question: Question | undefined,
  onAnswer: (asked: Question, answer: ActionResponse) => void,
  wait = 0,
): () => void {
  const { handler, actionState } = useActionHandler();
  const [asked, setAsked] = useState<Question>();
  const answer = actionState.data?.RESPONSE;
  const isLost = asked !== undefined && !answer && !actionState.isLoading;
  const isOnline = useInternetConnectionStatus();
  /** Whether the phone has been offline since the question was asked. */
  const wasOffline = useRef(false);

  function drop() {
    actionState.reset();
    setAsked(undefined);
  }
  const ask = useEffectEvent(async (next: Question) => {
    // This drops the previous answer, too. Without a network no call is made, and the previous
    // answer would be taken for the answer to this question.
    drop();
    wasOffline.current = !isOnline;
    if (action) {
      await handler(action, next);
      setAsked(next);
    }
  });
  useEffect(() => {
    if (!question) {
      return undefined;
    }
    // The handler reports its failures itself.
    const timer = setTimeout(() => unawaited(() => ask(question)), wait);
    return () => clearTimeout(timer);
  }, [question, wait]);

  const askAgain = useEffectEvent(() => {
    if (!isOnline) {
      wasOffline.current = true;
    } else if (isLost && wasOffline.current && asked === question) {
      unawaited(() => ask(asked));
    }
  });
  // This also runs when a call is lost, since the call may fail only after the network is back.
  useEffect(() => askAgain(), [isOnline, isLost]);

  const tell = useEffectEvent(onAnswer);
  useEffect(() => {
    if (asked && answer) {
      tell(asked, answer);
    }
  }, [asked, answer]);
  return drop;
}
