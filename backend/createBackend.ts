import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { fileURLToPath } from 'node:url';
import { answerOnce } from './answers/answerOnce.ts';
import { apiRoutes } from './answers/apiRoutes.ts';
import { bindingRoutes } from './answers/bindingRoutes.ts';
import { paymentRoutes } from './answers/paymentRoutes.ts';
import { sampleRoutes } from './answers/sampleRoutes.ts';
import { createState, type BackendEnv } from './BackendState.ts';
import { controlRoutes } from './control/controlRoutes.ts';
import { answerAsTold, obeyRules } from './control/rules.ts';
import { answerInKind, openBody } from './encryption/encryptedCalls.ts';
import { sendPicture } from './files/sendFile.ts';
import { catchUp } from './later.ts';
import { noticeWallet } from './ledger/wallets.ts';
import { answerNpci } from './npci.ts';
import { panelRoutes } from './panel/routes.ts';
import { serveApp } from './serveApp.ts';
import { identify } from './session/signIns.ts';

/** Headers that the app reads from answers, also when it was served from another port. */
const EXPOSED_HEADERS = [
  'x-request-id',
  'X-K-Action',
  'x-decx-type',
  'x-decx-offset',
  'arpc',
  'x-npci-token',
  'x-npci-token-expiry',
  'x-npci-mobile-number',
  'x-npci-key',
  'x-npci-key-expiry',
  'x-npci-token-generation-errored',
  'x-npci-key-generation-errored',
];

const files = fileURLToPath(new URL('./files', import.meta.url));

/** The development backend: the app's API and pictures, the app itself, and its control panel. */
export function createBackend(): Hono<BackendEnv> {
  let state = createState();
  const backend = new Hono<BackendEnv>();

  // Any request header is allowed: a preflight gets back those that it asks for.
  backend.use(cors({ exposeHeaders: EXPOSED_HEADERS }));
  backend.use((c, next) => {
    catchUp(state);
    c.set('state', state);
    return next();
  });

  const everyCall = [obeyRules, answerOnce, identify] as const;
  backend.use(
    '/api/*',
    ...everyCall,
    noticeWallet,
    answerNpci,
    answerInKind,
    openBody,
    answerAsTold,
  );
  // The call at launch is always plain, and asks for no NPCI secrets.
  backend.use('/1/*', ...everyCall, openBody, answerAsTold);
  backend.route('/', apiRoutes);
  backend.route('/', bindingRoutes);
  backend.route('/', paymentRoutes);
  backend.route('/', sampleRoutes);

  for (const path of ['/kv-payments/images/*', '/ob-p-kv-payments-app-assets/images/*']) {
    backend.get(path, obeyRules, sendPicture);
  }
  backend.get('/films/*', obeyRules, serveStatic({ root: files }));
  backend.get('/dev/remote-config', obeyRules, (c) => c.json(c.var.state.remoteConfig));

  backend.route('/dev/control', controlRoutes);
  backend.delete('/dev/control', (c) => {
    state = createState();
    return c.body(null, 204);
  });

  backend.route('/', panelRoutes);
  serveApp(backend);
  return backend;
}
