import { Hono } from 'hono';
import type { PollingStatusResponse } from '@/network/wire/polling';
import type { BackendEnv } from '../BackendState.ts';
import { navigate } from '../builders/action.ts';
import { sendFile } from '../files/sendFile.ts';
import { envelope } from './envelope.ts';

const STATUS_PATH = 'api/qzt/1/dev/status';
const files = new URL('../files/', import.meta.url);

/** Addresses of the kind that pages and answers name: a status to ask for, and a download. */
export const sampleRoutes = new Hono<BackendEnv>()
  .post(`/${STATUS_PATH}`, (c) => {
    const request = c.var.body as { step?: number } | undefined;
    return envelope(c, { RESPONSE: statusAt(request?.step) });
  })
  .all('/api/qzt/1/dev/statement', async (c) => {
    const statement = await sendFile(c, files, 'statement.pdf');
    // The app takes an answer for bytes only under this type.
    statement.headers.set('content-type', 'application/octet-stream');
    return statement;
  });

const steps = ['Asked', 'Being done', 'Done'];

/** Something that is done when it is asked for the third time. Each answer names the next call. */
function statusAt(step = 0): PollingStatusResponse {
  const hasStateChanged = step >= steps.length - 1;
  return {
    success: true,
    hasStateChanged,
    actionResponseContext: hasStateChanged
      ? { type: 'DEFAULT_ACTION_RESPONSE', action: navigate('/dev/answers') }
      : {
          type: 'UPDATE_POLLING_CONTEXT_RESPONSE',
          updatedPollingContext: {
            statusApi: { url: STATUS_PATH, method: 'POST', postRequestBody: { step: step + 1 } },
          },
        },
    statusMap: steps.slice(0, step + 1).map((text, index) => ({
      status: index < step || hasStateChanged ? 'SUCCESS' : 'PROCESSING',
      text,
    })),
  };
}
