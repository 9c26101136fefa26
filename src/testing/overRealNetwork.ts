import { runInThisContext } from 'node:vm';

/** From now on the test's requests really go out: the preset's own `fetch` asks a native module. */
export function overRealNetwork(): void {
  globalThis.fetch = runInThisContext('fetch') as typeof fetch;
}
