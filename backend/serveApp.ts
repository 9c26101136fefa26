import type { ServerType } from '@hono/node-server';
import type { Context, Hono } from 'hono';
import { proxy } from 'hono/proxy';
import { readFile } from 'node:fs/promises';
import { connect } from 'node:net';
import type { BackendEnv } from './BackendState.ts';
import { sendFile } from './files/sendFile.ts';

const builtApp = new URL('../dist/web/app/', import.meta.url);

/**
 * The address of the bundler. `npm run dev` sets it, to serve the live app in place of the built
 * one.
 */
const metroOrigin = process.env.METRO_ORIGIN;

/**
 * Serves the app under /app/. Call this after all other routes have been added: with `npm run dev`,
 * every remaining path goes to the bundler.
 */
export function serveApp(server: Hono<BackendEnv>): void {
  server.get('/app', (c) => c.redirect('/app/'));
  if (metroOrigin) {
    server.get('/app/', async (c) => c.html(withPort(await (await fetch(metroOrigin)).text())));
    server.all('*', (c) => proxy(metroOrigin + pathAndQuery(c), { raw: c.req.raw }));
    return;
  }
  server.get('/app/', async (c) =>
    c.html(withPort(await readFile(new URL('index.html', builtApp), 'utf8'))),
  );
  server.get('/app/*', async (c) => {
    const file = await sendFile(c, builtApp, c.req.path.slice('/app/'.length));
    if (file.ok) {
      // The names of built files contain a hash of their content, so a cached file never becomes
      // outdated.
      file.headers.set('cache-control', 'public, max-age=31536000, immutable');
    }
    return file;
  });
}

/**
 * Writes this server's port into the app's HTML page, because the app would otherwise call port
 * 3000. Each worker of the browser tests has its own backend, which must get the calls of the app
 * that it serves.
 */
function withPort(html: string): string {
  return html.replace('<head>', '<head><script>globalThis.backendPort = location.port</script>');
}

/**
 * Forwards the bundler's hot-reload sockets, so that developers need only this server's address.
 */
export function forwardHotReload(server: ServerType): void {
  if (!metroOrigin) {
    return;
  }
  const { hostname, port } = new URL(metroOrigin);
  server.on('upgrade', (request, socket, head) => {
    const bundler = connect(Number(port), hostname, () => {
      const headers = Object.keys(request.headers).map(
        (name) => `${name}: ${String(request.headers[name])}`,
      );
      bundler.write([`GET ${request.url} HTTP/1.1`, ...headers, '', ''].join('\r\n'));
      bundler.write(head);
      bundler.pipe(socket).pipe(bundler);
    });
    bundler.on('error', () => socket.destroy());
    socket.on('error', () => bundler.destroy());
  });
}

function pathAndQuery(c: Context): string {
  const { pathname, search } = new URL(c.req.url);
  return pathname + search;
}
