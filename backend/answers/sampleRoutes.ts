import { Hono } from 'hono';
import { setTimeout as wait } from 'node:timers/promises';
import type { PollingStatusResponse } from '@/network/wire/polling';
import type { BackendEnv } from '../BackendState.ts';
import { sampleStatusCall, STATUS_PATH, waits } from '../pages/dev/waiting.ts';
import type { StatementFile } from '../pages/statement.ts';
import { writeStatement } from '../pages/statementPdf.ts';
import { envelope } from './envelope.ts';

interface StatementRequest {
  file?: StatementFile;
  /** The first day of the statement, such as "2026-12-25". */
  from?: string;
  /** The last day, in the same form. */
  to?: string;
}

/**
 * Calls whose addresses the app gets from sample pages and answers: one asks for the status of a
 * wait, the other downloads a statement.
 */
export const sampleRoutes = new Hono<BackendEnv>()
  .post(`/${STATUS_PATH}`, (c) => {
    const { step, wait } = c.var.body as { step: number; wait: string };
    return envelope(c, { RESPONSE: statusAt(step, wait) });
  })
  .all('/api/qzt/1/dev/statement', async (c) => {
    const { file, from, to } = (c.var.body ?? {}) as StatementRequest;
    if (file === 'REFUSED') {
      return c.body(null, 500);
    }
    if (file === 'JSON') {
      return envelope(c, { RESPONSE: {} });
    }
    if (file === 'SLOW') {
      await wait(5000);
    }
    const payments = c.var.signIn?.user.records.ledger.list() ?? [];
    const statement =
      file === 'EMPTY' ? '' : new Uint8Array(await writeStatement(payments, from, to));
    // The app saves an answer as a file only if it has this content type.
    return c.body(statement, 200, { 'content-type': 'application/octet-stream' });
  });

const steps = ['Asked', 'Being done', 'Nearly done'];

/** The status of a sample wait, which ends after three steps. Each answer names the next call. */
function statusAt(step: number, wait: string): PollingStatusResponse {
  const outcome = waits[wait]?.outcome;
  const isDone = step >= steps.length && outcome !== undefined;
  return {
    success: true,
    hasStateChanged: isDone,
    actionResponseContext: isDone
      ? outcome
      : {
          type: 'UPDATE_POLLING_CONTEXT_RESPONSE',
          updatedPollingContext: { statusApi: sampleStatusCall(step + 1, wait) },
        },
    statusMap: steps
      .slice(0, step + 1)
      .map((text, index) => ({ status: index < step ? 'SUCCESS' : 'PROCESSING', text })),
  };
}
