/** What the ciphers for the backend's eyes have in common: the app can't read its own texts back. */
export class Crypto {
  decrypt(text: string): string {
    return `Decrypt not implemented: ${text}`;
  }
}
