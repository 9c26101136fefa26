import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import sharp from 'sharp';
import { backgrounds } from './backgrounds.ts';
import { illustrations } from './illustrations.ts';
import { logos } from './logos.ts';
import { marks } from './marks.ts';
import { svgOf, type Picture } from './svg.ts';

export const pictures: Record<string, Picture> = {
  ...illustrations,
  ...logos,
  ...marks,
  ...backgrounds,
};

/** At a density of 72, the renderer draws one pixel for each unit of the SVG. */
async function render(name: string, picture: Picture): Promise<Buffer> {
  const image = sharp(Buffer.from(svgOf(picture)), { density: 72 * picture.density });
  return name.endsWith('.png')
    ? image.png({ compressionLevel: 9, palette: true }).toBuffer()
    : image.webp({ lossless: true, effort: 6 }).toBuffer();
}

export async function writeImages(folder: string, drawn = pictures): Promise<void> {
  await Promise.all(
    Object.entries(drawn).map(async ([name, picture]) =>
      writeFile(join(folder, name), await render(name, picture)),
    ),
  );
}
