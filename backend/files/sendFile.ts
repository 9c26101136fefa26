import type { Context, Handler } from 'hono';
import { getMimeType } from 'hono/utils/mime';
import { readdir, readFile } from 'node:fs/promises';
import { parse } from 'node:path';

/** A file of a folder, or status 404: also for a path that leads out of the folder. */
export async function sendFile(c: Context, folder: URL, path: string): Promise<Response> {
  const file = new URL(`./${path}`, folder);
  const isInside = file.href.startsWith(folder.href);
  const content = isInside ? await readFile(file).catch(() => undefined) : undefined;
  if (!content) {
    return c.notFound();
  }
  return c.body(new Uint8Array(content), 200, {
    'content-type': getMimeType(file.pathname) ?? 'application/octet-stream',
    'content-length': String(content.byteLength),
  });
}

const here = new URL('./', import.meta.url);
const ownPictures = new URL('../../src/assets/images/', import.meta.url);

/** The app's own picture of that name or one from here, else one grey point that fills any space. */
export const sendPicture: Handler = async (c) => {
  const { name } = parse(c.req.path);
  for (const folder of [ownPictures, here]) {
    const picture = (await readdir(folder)).find((file) => parse(file).name === name);
    if (picture) {
      return sendFile(c, folder, picture);
    }
  }
  return sendFile(c, here, 'neutral.png');
};
