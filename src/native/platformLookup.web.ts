import { phone } from './simulated/phone';

/** In the browser and in tests, the simulated phone answers every native call. */
export function findNativeModules(name: string): Record<string, unknown>[] {
  const module = phone.findModule(name);
  return module ? [module] : [];
}

export function listenToNative(
  name: string,
  event: string,
  listener: (payload: unknown) => void,
): () => void {
  return phone.listen(name, event, listener);
}
