/** The address without the named parameters of its query. */
export function removeQueryParams(address: string, names: readonly string[] = []): string {
  const [path = '', query] = address.split('?');
  if (!query || names.length === 0) {
    return address;
  }
  const kept = query.split('&').filter((pair) => {
    const [name = ''] = pair.split('=');
    return name !== '' && !names.includes(name);
  });
  return kept.length > 0 ? `${path}?${kept.join('&')}` : path;
}
