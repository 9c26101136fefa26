import type { ServerType } from '@hono/node-server';
import type { Context, Hono } from 'hono';
import { proxy } from 'hono/proxy';
import { readFile } from 'node:fs/promises';
import { connect } from 'node:net';
import type { BackendEnv } from './BackendState.ts';
import { sendFile } from './files/sendFile.ts';

const builtApp = new URL('../dist/web/app/', import.meta.url);

/** Set by `npm run dev`: the origin of the bundler, whose live app replaces the built one. */
const metroOrigin = process.env.METRO_ORIGIN;

/** Serves the app under /app/. Add it after all other routes: the bundler owns what is left. */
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
      // Built files carry a hash of their content in their names.
      file.headers.set('cache-control', 'public, max-age=31536000, immutable');
    }
    return file;
  });
}

/**
 * The app calls port 3000 of this machine unless the page that carries it names another. This
 * server names its own, so that each (every test worker has one) gets the calls of the app it
 * served.
 */
function withPort(html: string): string {
  return html.replace('<head>', '<head><script>globalThis.backendPort = location.port</script>');
}

/** Hands the bundler's hot-reload sockets through, so that a person needs this one address only. */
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
