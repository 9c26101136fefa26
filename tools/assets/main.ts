/**
 * Makes every font, icon, picture, animation and sound under src/assets, and the logos, banners and
 * films that only a host has. All of it is drawn or computed here, so that a change of colour or
 * shape is a change of text.
 */
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { writeFilms } from './films.ts';
import { keepToFontsOf, writeFonts } from './fonts.ts';
import { iconSource } from './icons/source.ts';
import { hostedBanners } from './images/banners.ts';
import { hostedLogos } from './images/logos.ts';
import { hostedMarks } from './images/marks.ts';
import { writeLotties } from './lottie/write.ts';
import { writeSounds } from './sounds.ts';

const assets = join(import.meta.dirname, '../../src/assets');
const fonts = join(assets, 'fonts');
const hosted = join(import.meta.dirname, '../../backend/files');

await writeFonts(fonts);
await keepToFontsOf(fonts);
await writeFile(join(assets, 'icons/iconDrawings.ts'), iconSource());
await writeLotties(join(assets, 'lottie'));
await writeSounds(join(assets, 'sounds'));
await writeFilms(join(hosted, 'films'));

// The renderer reads its list of fonts when it is loaded.
const { writeImages } = await import('./images/render.ts');
await writeImages(join(assets, 'images'));
await writeImages(hosted, { ...hostedLogos, ...hostedBanners, ...hostedMarks });
