import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import { unawaited } from '@/platform/async';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';

/**
 * Asks the server about a typed text, once for each new `question`, when `wait` milliseconds have
 * brought no other. A question that got no answer is asked again when the phone is back online. The
 * returned function drops what is being asked.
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
    // A phone without network makes no call: the last answer would be taken for this question's.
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
  // A call may also fail only after the network is back.
  useEffect(() => askAgain(), [isOnline, isLost]);

  const tell = useEffectEvent(onAnswer);
  useEffect(() => {
    if (asked && answer) {
      tell(asked, answer);
    }
  }, [asked, answer]);
  return drop;
}
