/**
 * The address of a path below an origin. The server names some of the paths: whatever it says, the
 * call stays with the origin, as the user's tokens travel with it.
 */
export function callUrl(
  origin: string,
  path: string,
  params: Record<string, unknown> = {},
): string {
  const url = `${origin.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`;
  const query = new URLSearchParams(
    Object.entries(params)
      .filter(([, value]) => value !== undefined)
      .map(([name, value]) => [name, String(value)]),
  ).toString();
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
}
