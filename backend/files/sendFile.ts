import type { Context } from 'hono';
import { getMimeType } from 'hono/utils/mime';
import { readFile } from 'node:fs/promises';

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
