import { Hono } from 'hono';
import { readFile } from 'node:fs/promises';
import { stripTypeScriptTypes } from 'node:module';

const folder = new URL('./page/', import.meta.url);

/**
 * The start page of this server: the app in a phone frame, beside the panel that controls the
 * simulated phone.
 */
export const panelRoutes = new Hono();

panelRoutes.get('/', async (context) => context.html(await read('index.html')));

panelRoutes.get('/panel/:file{[a-zA-Z]+\\.css}', async (context) =>
  context.body(await read(context.req.param('file')), 200, { 'content-type': 'text/css' }),
);

// The page's TypeScript modules need no build, because their types are removed here.
panelRoutes.get('/panel/:file{[a-zA-Z]+\\.ts}', async (context) =>
  context.body(stripTypeScriptTypes(await read(context.req.param('file'))), 200, {
    'content-type': 'text/javascript',
  }),
);

function read(file: string): Promise<string> {
  return readFile(new URL(file, folder), 'utf8');
}
