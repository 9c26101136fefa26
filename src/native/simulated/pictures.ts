import { secretTexts } from './surroundings';

/**
 * The phone's files as `data:` addresses. The browser's local storage would be too small for
 * photos.
 */
export const files = secretTexts('phone-files');

/** Pictures of codes are not stored in files. Their paths are this prefix and the code's text. */
const CODE = 'code:';

export const codePath = (text: string) => CODE + text;

/** Returns the text of the code in such a picture, or an empty text for other paths. */
export function codeIn(path: string): string {
  return path.startsWith(CODE) ? path.slice(CODE.length) : '';
}

/** Returns the name of a picture for a list. */
export function photoName(path: string): string {
  return codeIn(path) || path.replace(/^.*\//, '');
}

/** Returns the MIME type for a file's extension. */
export function mimeOf(path: string): string {
  const ending = codeIn(path) ? 'png' : path.replace(/^.*\./, '').toLowerCase();
  return ending === 'pdf' ? 'application/pdf' : `image/${ending.replace('jpg', 'jpeg')}`;
}

/** Loads the picture with this path. Rejects if the file isn't a picture. */
export async function loadPicture(path: string): Promise<HTMLImageElement> {
  const text = codeIn(path);
  const image = new Image();
  image.src = text ? await drawCode(text) : ((await files.get(path)) ?? path);
  await image.decode();
  return image;
}

async function drawCode(text: string): Promise<string> {
  const { encodeQR } = await import('qr');
  return encodeQR(text, 'data-url', { scale: 8, border: 4 });
}
