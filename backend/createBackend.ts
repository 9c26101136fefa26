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
import { alterAnswer, applyRules } from './control/rules.ts';
import { encryptAnswer, readBody } from './encryption/encryptedCalls.ts';
import { sendPicture } from './files/sendFile.ts';
import { adoptUnknownWallet } from './ledger/wallets.ts';
import { answerNpci } from './npci.ts';
import { panelRoutes } from './panel/routes.ts';
import { runDueTasks } from './scheduledTasks.ts';
import { serveApp } from './serveApp.ts';
import { identifyUser } from './session/signIns.ts';

/**
 * Response headers that the app reads. Browsers hide them from an app that was served from another
 * port, unless they are listed here.
 */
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

  // Without a list of allowed headers, a preflight request is allowed all headers that it asks for.
  backend.use(cors({ exposeHeaders: EXPOSED_HEADERS }));
  backend.use((c, next) => {
    runDueTasks(state);
    c.set('state', state);
    return next();
  });

  const everyCall = [applyRules, answerOnce, identifyUser] as const;
  backend.use(
    '/api/*',
    ...everyCall,
    adoptUnknownWallet,
    answerNpci,
    encryptAnswer,
    readBody,
    alterAnswer,
  );
  // The call at launch is never encrypted, and never asks for NPCI tokens or keys.
  backend.use('/1/*', ...everyCall, readBody, alterAnswer);
  backend.route('/', apiRoutes);
  backend.route('/', bindingRoutes);
  backend.route('/', paymentRoutes);
  backend.route('/', sampleRoutes);

  for (const path of ['/kv-payments/images/*', '/ob-p-kv-payments-app-assets/images/*']) {
    backend.get(path, applyRules, sendPicture);
  }
  backend.get('/films/*', applyRules, serveStatic({ root: files }));
  backend.get('/dev/remote-config', applyRules, (c) => c.json(c.var.state.remoteConfig));

  backend.route('/dev/control', controlRoutes);
  backend.delete('/dev/control', (c) => {
    state = createState();
    return c.body(null, 204);
  });

  backend.route('/', panelRoutes);
  serveApp(backend);
  return backend;
}
