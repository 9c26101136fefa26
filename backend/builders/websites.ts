/** The product's own website. It uses the port after this server's. */
export const ownWebsite = (origin: string) => onPort(origin, 1);

/** The website of another company. It uses the second port after this server's. */
export const foreignWebsite = (origin: string) => onPort(origin, 2);

function onPort(origin: string, distance: number): string {
  const { protocol, hostname, port } = new URL(origin);
  return `${protocol}//${hostname}:${Number(port) + distance}`;
}
