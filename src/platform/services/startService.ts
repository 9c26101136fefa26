import { unawaited } from '@/platform/async/unawaited';
import { callService } from './callService';
import type { Services } from './services';

/** Calls an upper layer's operation that nobody waits for; its owner reports its failures. */
export function startService<Name extends keyof Services>(
  name: Name,
  ...args: Parameters<Services[Name]>
): void {
  unawaited(() => callService(name, ...args));
}
