import packaged, { inflate, setupLambdaEnvironment } from '@sparticuz/chromium';
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { mkdtemp, readdir, rename, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

/**
 * Finds Chromium: the path in CHROMIUM_PATH, or the `chromium` on PATH, or the copy that npm
 * installed.
 */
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
    // Minimal systems lack some shared libraries that Chromium needs. The package contains them.
    setupLambdaEnvironment(join(tmpdir(), 'al2023/lib'));
  }
  return path;
}

/**
 * Several test workers may unpack Chromium at the same time. Each unpacks into a folder of its own
 * and then moves the finished files to `target`. The program comes last: once it exists, the rest
 * does too.
 */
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
    // Moving a folder fails if another worker has already put its copy there.
    await rename(join(partial, part), join(target, part)).catch(() => undefined);
  }
  await rm(partial, { recursive: true, force: true });
}
