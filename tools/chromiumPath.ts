import packaged, { inflate, setupLambdaEnvironment } from '@sparticuz/chromium';
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { mkdtemp, readdir, rename, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

/** The browser that CHROMIUM_PATH names, else the one on PATH, else the one that npm installed. */
export async function chromiumPath(): Promise<string> {
  return process.env.CHROMIUM_PATH ?? findOnPath('chromium') ?? (await packagedChromium());
}

function findOnPath(program: string): string | undefined {
  const folders: string[] = (process.env.PATH ?? '').split(delimiter);
  return folders.map((folder) => join(folder, program)).find((path) => existsSync(path));
}

async function packagedChromium(): Promise<string> {
  const path = join(tmpdir(), 'chromium');
  if (!existsSync(path)) {
    await unpack(tmpdir());
  }
  if (spawnSync(path, ['--version']).status !== 0) {
    // A bare machine lacks libraries that a desktop has: the package brings them.
    setupLambdaEnvironment(join(tmpdir(), 'al2023/lib'));
  }
  return path;
}

/** Test workers start together, so each part appears whole or not at all, the program last. */
async function unpack(target: string): Promise<void> {
  const partial = await mkdtemp(join(target, 'chromium-unpacking-'));
  const { TMPDIR } = process.env;
  process.env.TMPDIR = partial;
  try {
    await packaged.executablePath();
    await inflate(
      fileURLToPath(new URL('../bin/al2023.tar.br', import.meta.resolve('@sparticuz/chromium'))),
    );
  } finally {
    if (TMPDIR === undefined) {
      delete process.env.TMPDIR;
    } else {
      process.env.TMPDIR = TMPDIR;
    }
  }
  const parts = (await readdir(partial)).filter((part) => part !== 'chromium');
  for (const part of [...parts, 'chromium']) {
    await rename(join(partial, part), join(target, part)).catch(() => undefined); // another was first
  }
  await rm(partial, { recursive: true, force: true });
}
