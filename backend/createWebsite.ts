import { Hono, type Context } from 'hono';
import { html, raw } from 'hono/html';
import { foreignWebsite, ownWebsite } from './builders/websites.ts';

const closing = JSON.stringify({ type: 'KV__CLOSE_WEBVIEW' });
const paying = JSON.stringify({
  type: 'WEBVIEW_PAYMENT_INTENT',
  params: {
    upiIntent: 'upi://pay?pa=citypower@kavora&pn=City%20Power&am=350',
    paymentInitSource: 'WEB',
  },
});

/** The path of a page on which a bank asks for the customer's debit card. */
const BANK_PATH = '/set-pin';

/**
 * Creates the product's own website or a foreign one, each of which needs its own origin. Every
 * page shows the start data that the app has given it.
 */
export function createWebsite(site: 'OWN' | 'FOREIGN', app: string): Hono {
  const cardForm = html`
    <form id="card">
      <label>Last digits of the card <input name="cardNumber" inputmode="numeric" /></label>
      <label>Expiry <input name="expiry" placeholder="MM/YY" /></label>
      <button>Send to the app</button>
    </form>
  `;
  const content = {
    OWN: html`
      <a href="/help?skip_native_redirect=true">Help, on this website</a>
      <a href="/demo/one">A page of the app</a>
      <a href="${foreignWebsite(app)}/offers">The foreign site</a>
      <a href="${foreignWebsite(app)}/offers" target="_blank">The foreign site in a new window</a>
      ${button('Close', closing)} ${button('Pay', paying)} ${button('Post no JSON', 'Hello app')}
    `,
    FOREIGN: html`
      ${cardForm} ${button('Close', closing)}
      <a href="${ownWebsite(app)}/help?skip_native_redirect=true">Help of Kavora</a>
      <a href="${app}/">Where the app comes from</a>
    `,
  };
  const sample = (path: string) => html`
    <h1>${name}</h1>
    <p>${path}</p>
    <h2>Start data</h2>
    <pre id="bridgeData"></pre>
    ${content[site]}
  `;
  const bank = html`
    <h1>Your bank</h1>
    <p>Enter the details of your debit card to set a UPI PIN.</p>
    ${cardForm}
    <p id="sent" hidden>Sent. Go back to the app.</p>
  `;
  const name = { OWN: 'Kavora', FOREIGN: 'A foreign site' }[site];
  return new Hono().get('/embed/:video{[A-Za-z0-9_-]+}', sendPlayer).get('*', (c) =>
    c.html(
      html`<!doctype html>
        <html lang="en">
          <head>
            <meta charset="utf-8" />
            <meta name="viewport" content="width=device-width" />
            <title>${name}</title>
            <style>
              ${raw(style)}
            </style>
            <script>
              (${raw(String(talkToApp))})(${raw(JSON.stringify(app))});
            </script>
          </head>
          <body>
            ${c.req.path === BANK_PATH ? bank : sample(c.req.path)}
            <script>
              (${raw(String(showPage))})();
            </script>
          </body>
        </html>`,
    ),
  );
}

/** A page that stands in for the player of a video service. */
const sendPlayer = (c: Context) =>
  c.html(
    html`<!doctype html>
      <html lang="en">
        <title>Video</title>
        <body
          style="display: grid; place-items: center; height: 100vh; margin: 0; background: black"
        >
          <button onclick="this.textContent = 'Playing ${c.req.param('video')}'">
            Play ${c.req.param('video')}
          </button>
        </body>
      </html>`,
  );

/** A button that posts `message` to the app. */
const button = (text: string, message: string) =>
  html`<button data-message="${message}">${text}</button>`;

const style = `
  body { font: 16px/1.5 sans-serif; margin: 0 16px 24px; }
  a, button, label, input { display: block; box-sizing: border-box; width: 100%; font: inherit; }
  a, button { margin-top: 12px; padding: 8px; text-align: start; }
  pre { padding: 8px; background: #eee; white-space: pre-wrap; overflow-wrap: anywhere; }
`;

/**
 * Runs inside the web page. On a phone, the web view observes its page and writes into it. A
 * browser forbids that for a page of another origin, so here the page itself reports to the app and
 * receives its data.
 */
function talkToApp(app: string): void {
  const { parent, navigation } = window;
  if (parent === window) {
    return;
  }
  const report = (what: object) => parent.postMessage(what, app);
  Object.assign(window, {
    ReactNativeWebView: { postMessage: (message: string) => report({ message }) },
    // The app's frame isn't allowed to open windows, and would silently ignore the call.
    open: (address: string) => location.assign(address),
  });
  document.addEventListener('click', ({ target }) => {
    (target as Element).closest('a[target]')?.removeAttribute('target');
  });
  navigation.addEventListener('navigate', (event) => {
    const { destination, formData, navigationType } = event;
    const staysHere = destination.sameDocument || navigationType === 'reload';
    if (event.cancelable && !staysHere && !formData) {
      event.preventDefault();
      report({ wanted: destination.url });
    }
  });
  window.addEventListener('message', ({ source, origin, data }) => {
    if (source === parent && origin === app && typeof data?.bridgeData === 'string') {
      localStorage.setItem('bridgeData', data.bridgeData);
      window.dispatchEvent(new Event('bridgeData'));
    }
  });
  window.addEventListener('load', () => report({ hasLoaded: true }));
}

/**
 * Runs inside the web page. Shows the start data, and makes the buttons and the form post to the
 * app.
 */
function showPage(): void {
  const show = () => {
    const text = localStorage.getItem('bridgeData') ?? 'none';
    const place = document.getElementById('bridgeData');
    if (place) {
      place.textContent = text;
    }
  };
  show();
  window.addEventListener('bridgeData', show);
  const { ReactNativeWebView: app } = window as {
    ReactNativeWebView?: { postMessage: (message: string) => void };
  };
  document.querySelectorAll<HTMLElement>('[data-message]').forEach((element) => {
    element.addEventListener('click', () => app?.postMessage(element.dataset.message ?? ''));
  });
  document.getElementById('card')?.addEventListener('submit', (event) => {
    event.preventDefault();
    const formData = Object.fromEntries(new FormData(event.target as HTMLFormElement));
    app?.postMessage(JSON.stringify({ params: { formData } }));
    document.getElementById('sent')?.removeAttribute('hidden');
  });
}
