import { bytesToBase64 } from '@/platform/text/base64';

/** A picture is often shared again, so it is kept for as long as the app runs. */
const pictures = new Map<string, string>();

/** Loads a picture as Base64 text; fails for whatever the server says in its place. */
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
