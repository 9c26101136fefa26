const absoluteUrl = /^[a-z][a-z\d+.-]*:\/\/[^/?#]*([^?#]*)/i;

/** The path of a page address, whether it names a host or not. */
export function pathOf(url: string): string {
  const [, path] = absoluteUrl.exec(url) ?? [];
  return path === undefined ? (url.split('?')[0] ?? '') : path || '/';
}
