/*
 * Copies four cuts of a font and its licence from an installed package, and can point font lookup
 * at one folder.
 */
import { cp, mkdtemp, writeFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';

/**
 * Resolving `package.json` gives the package's root folder, wherever it is installed.
 */
const fontPackage = dirname(
  createRequire(import.meta.url).resolve('@expo-google-fonts/anek-latin/package.json'),
);

const cuts = {
  Regular: '400Regular',
  Medium: '500Medium',
  SemiBold: '600SemiBold',
  Bold: '700Bold',
};

export async function writeFonts(folder: string): Promise<void> {
  // For Regular, `400Regular/AnekLatin_400Regular.ttf` becomes `AnekLatin-Regular.ttf`.
  for (const [cut, name] of Object.entries(cuts)) {
    const source = join(fontPackage, name, `AnekLatin_${name}.ttf`);
    await cp(source, join(folder, `AnekLatin-${cut}.ttf`));
  }
  await cp(join(fontPackage, 'LICENSE_FONT'), join(folder, 'AnekLatin-LICENSE.txt'));
}

/**
 * Makes the image renderer use the app's fonts only, and none that this machine has installed. Call
 * it before the renderer is loaded.
 */
export async function allowOnlyFontsOf(folder: string): Promise<void> {
  // A new temporary folder holds both the configuration and the font cache, so no cache of an
  // earlier run is used.
  const config = join(await mkdtemp(join(tmpdir(), 'fonts-')), 'fonts.conf');
  await writeFile(
    config,
    `<?xml version="1.0"?><fontconfig><dir>${folder}</dir><cachedir>${dirname(config)}</cachedir></fontconfig>`,
  );
  process.env.FONTCONFIG_FILE = config;
  process.env.PANGOCAIRO_BACKEND = 'fontconfig';
}
