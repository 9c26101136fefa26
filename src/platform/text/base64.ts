export function bytesToBase64(bytes: Uint8Array): string {
  let units = '';
  for (const byte of bytes) {
    units += String.fromCharCode(byte);
  }
  return btoa(units);
}

export function base64ToBytes(text: string): Uint8Array {
  const units = atob(text);
  const bytes = new Uint8Array(units.length);
  for (let index = 0; index < units.length; index += 1) {
    bytes[index] = units.charCodeAt(index);
  }
  return bytes;
}

/** Base64 of the text's UTF-8 bytes. */
export function encodeStrBase64(text: string | null | undefined): string {
  return bytesToBase64(new TextEncoder().encode(text ?? ''));
}
