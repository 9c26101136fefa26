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

/** The path of a page on which a bank gives the app the details of the customer's debit card. */
const BANK_PATH = '/set-pin';

/**
 * A page of the product's own website that closes itself at once. Other websites lead back to the
 * app by a link to it, because the app doesn't let them close anything.
 */
const RETURN_PATH = '/return';

/**
 * Creates the product's own website or a foreign one, each of which needs its own origin. Every
 * page shows the start data that the app has given it.
 */
export function createWebsite(site: 'OWN' | 'FOREIGN', app: string): Hono {
  const cardForm = html`
    <form id="card">
      <label>
        Last 6 digits of the card
        <input name="cardNumber" inputmode="numeric" maxlength="6" pattern="\\d{6}" required />
      </label>
      <label>
        Valid until
        <input
          name="expiry"
          inputmode="numeric"
          maxlength="5"
          pattern="(0[1-9]|1[0-2])/?\\d\\d"
          placeholder="MM/YY"
          required
        />
      </label>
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
  const expiry = `12/${(new Date().getFullYear() + 3) % 100}`;
  const wayBack = `${ownWebsite(app)}${RETURN_PATH}?skip_native_redirect=true`;
  const bank = html`
    <nav><a href="${wayBack}" aria-label="Back to the app">‹</a> Your bank</nav>
    <h1>Your debit card</h1>
    <p>The app needs its details to set a UPI PIN.</p>
    <form id="card">
      <label>
        Last 6 digits of the card
        <input name="cardNumber" value="482913" readonly />
      </label>
      <label>
        Valid until
        <input name="expiry" value="${expiry}" readonly />
      </label>
      <button>Send to the app</button>
    </form>
    <div id="sent" hidden>
      <p role="status">The app has got your card details.</p>
      <a class="main" href="${wayBack}">Go back to the app</a>
    </div>
  `;
  const closer = html`<script>
    window.ReactNativeWebView?.postMessage(${raw(JSON.stringify(closing))});
  </script>`;
  const contentAt = (path: string) =>
    path === BANK_PATH ? bank : site === 'OWN' && path === RETURN_PATH ? closer : sample(path);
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
            ${contentAt(c.req.path)}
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
  body {
    margin: 0 20px 24px;
    font: 16px/1.4 system-ui, sans-serif;
    color: #475467;
    background: #f9fafb;
  }
  h1 { margin: 0 0 4px; font-size: 24px; color: #1d2939; }
  p { margin: 0 0 16px; }
  a, button, label, input { display: block; box-sizing: border-box; width: 100%; font: inherit; }
  a, button, input {
    padding: 12px;
    border: 1px solid #d0d5dd;
    border-radius: 8px;
    color: #344054;
    background: white;
  }
  a, button { margin-top: 12px; text-align: center; text-decoration: none; }
  label { margin-top: 16px; }
  input { margin-top: 4px; }
  input:read-only { padding: 0; border: 0; background: none; color: #1d2939; }
  form button, .main { margin-top: 24px; border-color: #4d43fe; color: white; background: #4d43fe; }
  nav { display: flex; align-items: center; height: 72px; font-size: 18px; color: #344054; }
  nav a { width: 40px; margin: 0 0 0 -12px; padding: 0; border: 0; background: none; font-size: 32px; }
  pre { padding: 8px; background: #eaecf0; white-space: pre-wrap; overflow-wrap: anywhere; }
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
    // The app takes only the first details that it gets.
    const sent = document.getElementById('sent');
    if (sent) {
      sent.hidden = false;
      (event.target as HTMLElement).hidden = true;
    }
  });
}
