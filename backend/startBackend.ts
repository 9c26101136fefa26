import { createAdaptorServer } from '@hono/node-server';
import { once } from 'node:events';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createBackend } from './createBackend.ts';
import { createWebsite } from './createWebsite.ts';
import { forwardHotReload } from './serveApp.ts';

/**
 * Starts the backend on a port of this machine, and two websites on the next two ports: the
 * product's own and a foreign one. Port 0 picks any three free ports in a row. Returns the
 * backend's port.
 */
export async function startBackend(wantedPort: number): Promise<number> {
  const backend = createServer(createBackend());
  forwardHotReload(backend);
  const port = await listen(backend, wantedPort);
  const websites = (['OWN', 'FOREIGN'] as const).map((site) =>
    createServer(createWebsite(site, `http://localhost:${port}`)),
  );
  try {
    await Promise.all(websites.map((website, index) => listen(website, port + 1 + index)));
    return port;
  } catch (error) {
    if (wantedPort !== 0) {
      throw error;
    }
    [backend, ...websites].forEach((server) => server.close());
    return startBackend(0);
  }
}

function createServer({ fetch }: { fetch: (request: Request) => Response | Promise<Response> }) {
  return createAdaptorServer({ fetch }) as Server;
}

async function listen(server: Server, port: number): Promise<number> {
  server.listen(port, '127.0.0.1');
  await once(server, 'listening');
  return (server.address() as AddressInfo).port;
}
