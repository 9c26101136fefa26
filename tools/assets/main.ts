/**
 * `npm run assets` writes all fonts, icons, pictures, animations and sounds of `src/assets`, and
 * the pictures and films that the development backend serves. Everything is drawn or computed by
 * code, so colours and shapes are changed here and not in the files.
 */
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { writeFilms } from './films.ts';
import { allowOnlyFontsOf, writeFonts } from './fonts.ts';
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
await allowOnlyFontsOf(fonts);
await writeFile(join(assets, 'icons/iconDrawings.ts'), iconSource());
await writeLotties(join(assets, 'lottie'));
await writeSounds(join(assets, 'sounds'));
await writeFilms(join(hosted, 'films'));

// The image renderer reads the font settings when it is loaded, so it is imported after them.
const { writeImages } = await import('./images/render.ts');
await writeImages(join(assets, 'images'));
await writeImages(hosted, { ...hostedLogos, ...hostedBanners, ...hostedMarks });
