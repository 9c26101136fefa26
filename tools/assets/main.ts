/**
 * Makes every font, icon, picture, animation and sound under src/assets, and the logos that only a
 * host has. All of it is drawn or computed here, so that a change of colour or shape is a change of text.
 */
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { keepToFontsOf, writeFonts } from './fonts.ts';
import { iconSource } from './icons/source.ts';
import { hostedLogos } from './images/logos.ts';
import { writeLotties } from './lottie/write.ts';
import { writeSounds } from './sounds.ts';

const assets = join(import.meta.dirname, '../../src/assets');
const fonts = join(assets, 'fonts');

await writeFonts(fonts);
await keepToFontsOf(fonts);
await writeFile(join(assets, 'icons/iconDrawings.ts'), iconSource());
await writeLotties(join(assets, 'lottie'));
await writeSounds(join(assets, 'sounds'));

// The renderer reads its list of fonts when it is loaded.
const { writeImages } = await import('./images/render.ts');
await writeImages(join(assets, 'images'));
await writeImages(join(import.meta.dirname, '../../backend/files'), hostedLogos);
