/** A signal that ends an attempt after `timeout` ms, if any, or when the caller gives the call up. */
export function limitTime(timeout: number | undefined, callSignal: AbortSignal) {
  const controller = new AbortController();
  const abort = () => controller.abort();
  const timer = timeout === undefined ? undefined : setTimeout(abort, timeout);
  callSignal.addEventListener('abort', abort);
  if (callSignal.aborted) {
    abort();
  }
  return {
    signal: controller.signal,
    isOver: () => controller.signal.aborted && !callSignal.aborted,
    clear: () => {
      clearTimeout(timer);
      callSignal.removeEventListener('abort', abort);
    },
  };
}
