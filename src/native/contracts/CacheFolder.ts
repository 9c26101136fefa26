/** The app's folder of files that the system may delete. */
export interface CacheFolder {
  /** Writes Base64 content as a file, in place of one of the same name; answers its address. */
  writeFile: (name: string, content: string) => Promise<string>;
}
