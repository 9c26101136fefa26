import { spawn } from 'node:child_process';
import { once } from 'node:events';

/** Runs a backend of its own for a test, on a free port. */
export async function spawnBackend(): Promise<{ origin: string; stop: () => void }> {
  const server = spawn(process.execPath, ['backend/main.ts'], {
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  // It prints its address once it listens.
  const [line] = (await once(server.stdout, 'data')) as [Buffer];
  return { origin: String(line).trim(), stop: () => void server.kill() };
}
