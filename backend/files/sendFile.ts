import type { Context, Handler } from 'hono';
import { getMimeType } from 'hono/utils/mime';
import { readdir, readFile } from 'node:fs/promises';
import { parse } from 'node:path';

/**
 * Sends a file from the folder. The status is 404 if the file doesn't exist, or if the path leads
 * out of the folder.
 */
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

/**
 * Sends the picture with the requested name, whatever its file type: the app's own, or else one
 * from this folder. If neither exists, it sends a single grey pixel, which can fill any space.
 */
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
