/** The product's own website, on the port after this server's. */
export const ownWebsite = (origin: string) => onPort(origin, 1);

/** Somebody else's, on the port after that. */
export const foreignWebsite = (origin: string) => onPort(origin, 2);

function onPort(origin: string, distance: number): string {
  const { protocol, hostname, port } = new URL(origin);
  return `${protocol}//${hostname}:${Number(port) + distance}`;
}
