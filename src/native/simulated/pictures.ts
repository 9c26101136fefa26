import { secretTexts } from './surroundings';

/** The phone's files as `data:` addresses. What the browser keeps by key is too small for photos. */
export const files = secretTexts('phone-files');

/** A picture of a code has no file: this and the code's text are its path. */
const CODE = 'code:';

export const codePath = (text: string) => CODE + text;

/** The text of the code that such a picture shows. */
export function codeIn(path: string): string {
  return path.startsWith(CODE) ? path.slice(CODE.length) : '';
}

/** How a picture is called in a list. */
export function photoName(path: string): string {
  return codeIn(path) || path.replace(/^.*\//, '');
}

/** The kind of a file by the end of its name. */
export function mimeOf(path: string): string {
  const ending = codeIn(path) ? 'png' : path.replace(/^.*\./, '').toLowerCase();
  return ending === 'pdf' ? 'application/pdf' : `image/${ending.replace('jpg', 'jpeg')}`;
}

/** The picture at a path, to be drawn or shown. Fails for what is no picture. */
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
