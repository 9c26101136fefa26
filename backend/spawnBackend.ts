import { spawn } from 'node:child_process';
import { once } from 'node:events';

/** Starts a separate backend process for a test, on free ports. */
export async function spawnBackend(): Promise<{ origin: string; stop: () => void }> {
  const server = spawn(process.execPath, ['backend/main.ts'], {
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  // The backend prints its address once it listens.
  const [line] = (await once(server.stdout, 'data')) as [Buffer];
  return { origin: String(line).trim(), stop: () => void server.kill() };
}
