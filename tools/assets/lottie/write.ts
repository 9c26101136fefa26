/*
 * Writes every animation to disk: those in `files` as zipped .lottie archives, those in
 * `documents` as plain JSON. Both go through `lottieDocument`, with the name as the id.
 */
import { writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { palette } from '../palette.ts';
import { zip } from '../zip.ts';
import { lottieDocument, type Animation } from './builder.ts';
import { cards } from './cards.ts';
import { loaders, magnifyingGlass, spinner } from './loaders.ts';
import { progress } from './progress.ts';
import { scanning } from './scanning.ts';
import { transactions } from './transactions.ts';

/**
 * If two tables share a file name, the later one wins silently.
 */
const files: Record<string, Animation> = {
  ...loaders,
  ...scanning,
  ...transactions,
  ...progress,
  ...cards,
};

/** Animations that the app bundles as JSON, so that it can show them without loading a file. */
const documents: Record<string, Animation> = {
  actionLoaderWhite: spinner(400, palette.white, palette.white, 0.3),
  magnifyingGlass,
};

function dotLottie(name: string, animation: Animation): Buffer {
  // The id has to match the entry's name: `Refresh.lottie` gives `Refresh` and
  // `animations/Refresh.json`.
  const id = basename(name, '.lottie');
  return zip({
    'manifest.json': JSON.stringify({ version: '1', generator: 'payments', animations: [{ id }] }),
    [`animations/${id}.json`]: JSON.stringify(lottieDocument(id, animation)),
  });
}

/**
 * The folder must exist already. Files are written one by one, so a failure leaves the earlier
 * ones in place.
 */
export async function writeLotties(folder: string): Promise<void> {
  for (const [name, animation] of Object.entries(files)) {
    await writeFile(join(folder, name), dotLottie(name, animation));
  }
  for (const [name, animation] of Object.entries(documents)) {
    const text = JSON.stringify(lottieDocument(name, animation));
    await writeFile(join(folder, `${name}.json`), `${text}\n`);
  }
}
