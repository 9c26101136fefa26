import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { runInThisContext } from 'node:vm';

import { createControl } from '../../backend/control/createControl';

/** Starts the development backend for a test, whose requests really go over the network from now on. */
export async function startDevelopmentBackend() {
  // The preset's own `fetch` asks a native module that a test run has not.
  globalThis.fetch = runInThisContext('fetch') as typeof fetch;
  const server = spawn(process.execPath, ['backend/main.ts'], {
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const [line] = (await once(server.stdout, 'data')) as [Buffer];
  const origin = String(line).trim();
  return { origin: `${origin}/`, control: createControl(origin), stop: () => server.kill() };
}
