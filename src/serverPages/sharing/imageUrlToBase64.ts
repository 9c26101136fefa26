import { bytesToBase64 } from '@/platform/text/base64';

/** Pictures are often shared again, so they are kept for as long as the app runs. */
const pictures = new Map<string, string>();

/** Loads a picture as Base64 text. Throws an error if the server answers with an error. */
export async function imageUrlToBase64(url: string): Promise<string> {
  const known = pictures.get(url);
  if (known) {
    return known;
  }
  const answer = await fetch(url);
  if (!answer.ok) {
    throw new Error(`The picture's server answered ${answer.status}`);
  }
  const picture = bytesToBase64(new Uint8Array(await answer.arrayBuffer()));
  pictures.set(url, picture);
  return picture;
}
