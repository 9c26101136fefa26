import { bytesToBase64 } from './base64';

/** Base64 of the text's UTF-8 bytes. */
export function encodeStrBase64(text: string | null | undefined): string {
  return bytesToBase64(new TextEncoder().encode(text ?? ''));
}
