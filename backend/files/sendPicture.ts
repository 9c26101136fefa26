import type { Handler } from 'hono';
import { readdir } from 'node:fs/promises';
import { parse } from 'node:path';
import { sendFile } from './sendFile.ts';

const ownPictures = new URL('../../src/assets/images/', import.meta.url);

/** The app's own picture of that name, else one grey point that fills any space. */
export const sendPicture: Handler = async (c) => {
  const { name } = parse(c.req.path);
  const picture = (await readdir(ownPictures)).find((file) => parse(file).name === name);
  return picture === undefined
    ? sendFile(c, new URL('./', import.meta.url), 'neutral.png')
    : sendFile(c, ownPictures, picture);
};
