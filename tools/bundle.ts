import { spawnSync } from 'node:child_process';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/**
 * Bundles a file and everything that it imports as a release build does, and returns the script.
 */
export async function bundle(entry: string): Promise<string> {
  const folder = await mkdtemp(join(tmpdir(), 'bench-'));
  const output = join(folder, 'bundle.js');
  const options = ['--platform', 'web', '--dev', 'false', '--entry-file', entry];
  const command = ['tools/expo.ts', 'export:embed', ...options, '--bundle-output', output];
  const { status } = spawnSync(process.execPath, command, {
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  if (status !== 0) {
    throw new Error(`${entry} could not be bundled`);
  }
  const bundled = await readFile(output, 'utf8');
  await rm(folder, { recursive: true });
  return bundled;
}
