import { createControl } from '../../backend/control/createControl';
import { spawnBackend } from '../../backend/spawnBackend';
import { overRealNetwork } from './overRealNetwork';

/** Starts the development backend for a test. */
export async function startDevelopmentBackend() {
  overRealNetwork();
  const { origin, stop } = await spawnBackend();
  return { origin: `${origin}/`, control: createControl(origin), stop };
}
