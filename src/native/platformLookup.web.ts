import { phone } from './simulated/phone';

/** In the browser and in tests the simulated phone answers every native call. */
export function findNativeModule(name: string): Record<string, unknown> | undefined {
  return phone.findModule(name);
}

export function listenToNative(
  name: string,
  event: string,
  listener: (payload: unknown) => void,
): () => void {
  return phone.listen(name, event, listener);
}
