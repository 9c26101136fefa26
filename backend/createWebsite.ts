import { Hono } from 'hono';
import { html } from 'hono/html';

/** A website on an origin of its own. Each page shows what the app has handed to it. */
export function createWebsite(name: string): Hono {
  const site = new Hono();
  site.get('*', (c) =>
    c.html(
      html`<!doctype html>
        <html lang="en">
          <head>
            <meta charset="utf-8" />
            <meta name="viewport" content="width=device-width" />
            <title>${name}</title>
          </head>
          <body>
            <h1>${name}</h1>
            <p>${c.req.path}</p>
            <pre id="bridgeData"></pre>
            <script>
              document.getElementById('bridgeData').textContent =
                localStorage.getItem('bridgeData') ?? 'no bridgeData';
            </script>
          </body>
        </html>`,
    ),
  );
  return site;
}
