/*
 * Serves a page on which the app asks for a status again and again until a sample wait ends. The
 * query `for` picks an entry of `waits`, and that entry shapes the polling context, the fallback
 * limits and the back key. The page doesn't contain the entry's `outcome`; the status call carries
 * the name of the wait instead, so that the entry can be found again by it. The page itself keeps
 * no state between calls.
 */
import type { Action } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import type { LoadingWidgetData, PollingContext, StatusApi } from '@/network/wire/polling';
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { waitingTexts } from '../../builders/message.ts';
import { neverCached, page, slot, widget } from '../../builders/page.ts';
import { picture, richText } from '../../builders/widgets.ts';
import { backToRewards, REDEEMED_PAGE } from '../rewards.ts';

/**
 * The links of the start page are built from this path, with the name of the wait in the query.
 */
export const WAITING_PAGE = '/dev/waiting';
export const STATUS_PATH = 'api/qzt/1/dev/status';

interface Wait {
  /**
   * Handed to the app as it is. Several waits share a type, such as `TRANSACTION`, so it can't
   * identify a wait; only the key in `waits` does.
   */
  pollingType: string;
  /** The answer that ends the wait. Without an outcome, it never ends. */
  outcome?: ActionResponseContext;
  /** Milliseconds after which the app stops waiting. */
  threshold?: number;
  /**
   * Replaces the address of the status call, while its method and body stay the same. Without
   * this, the call goes to `STATUS_PATH`.
   */
  statusPath?: string;
  /** What the back key does. Without this, it closes the page. */
  backAction?: Action;
}

const next = navigate('/demo/two');
/**
 * `as const` keeps `type` a literal. Widened to a plain string, it would no longer select one
 * member of a union of answers.
 */
const byDefault = { type: 'DEFAULT_ACTION_RESPONSE', action: next } as const;
const forAnotherApp = {
  type: 'INTENT_ACTION_RESPONSE',
  action: next,
  closeIntentData: { Status: 'SUCCESS' },
  pageTimeout: 8000,
} as const;

/** A sample wait for each way in which one can end, by its name. */
export const waits: Readonly<Record<string, Wait>> = {
  'A page': { pollingType: 'AUTOPAY_CREATION', outcome: byDefault },
  'A payment': { pollingType: 'TRANSACTION', outcome: byDefault },
  'Opening your gift': {
    pollingType: 'REDEMPTION',
    outcome: { type: 'DEFAULT_ACTION_RESPONSE', action: navigate(REDEEMED_PAGE) },
    backAction: backToRewards,
  },
  'A bill': { pollingType: 'BILLS_ORDER', outcome: byDefault },
  'A check of papers': { pollingType: 'CBC_KYC_STATUS', outcome: byDefault },
  'A card application': { pollingType: 'CBC_LEAD_END_STATUS', outcome: byDefault },
  'An autopay for another app': { pollingType: 'AUTOPAY_CREATION', outcome: forAnotherApp },
  'A payment for another app': { pollingType: 'TRANSACTION', outcome: forAnotherApp },
  'A wallet balance': {
    pollingType: 'TRANSACTION',
    outcome: {
      type: 'CLIENT_UPDATE_CL_GET_BALANCE_ACTION',
      navigationAction: next,
      clLibraryAction: { params: { mobileNumber: '9000000001', accountRef: 'B1' } },
      clPostExecuteAction: action('KVUPI__UPI_LITE_BALANCE_UPDATE'),
    },
  },
  'A failed payment': {
    pollingType: 'TRANSACTION',
    outcome: {
      type: 'FAILED_TXN_RESPONSE',
      dataMap: { mode: 'VPA', paymentAddress: 'ravi@kavora' },
      errorTitle: 'Payment failed',
    },
  },
  'Nothing that leads on': { pollingType: 'TRANSACTION', outcome: { type: 'LOGIN_VERIFY_V2' } },
  'No end': { pollingType: 'TRANSACTION_TIMEOUT', threshold: 6000 },
  'A refused question': { pollingType: 'TRANSACTION', statusPath: 'api/qzt/1/dev/nowhere' },
};

/** The call that asks for the status of a sample wait. `step` counts these calls. */
export function sampleStatusCall(step: number, wait: string): StatusApi {
  // The name of the wait travels in the body with every call, because the address is the same for
  // all of them.
  return { url: STATUS_PATH, method: 'POST', postRequestBody: { step, wait } };
}

/** The page that waits. The query `for` names the sample wait, and `steps` lists its steps. */
export const waiting: PageSource = {
  open: true,
  answer: ({ query, origin }) => {
    const name = query.get('for') ?? '';
    // An unknown or absent name falls back to an empty object, so the destructuring doesn't throw.
    // A wait without its own threshold gets 30 seconds; "No end" sets 6000 and so gives up after
    // six.
    const { pollingType, threshold = 30_000, statusPath, backAction } = waits[name] ?? {};
    const statusApi = sampleStatusCall(0, name);
    // The page hands over the call with step 0. For a wait with its own `statusPath`, the later
    // `url` wins over the spread one, so "A refused question" still sends the usual body, but to
    // another address.
    const pollingContext: PollingContext = {
      pollingType,
      interval: 1000,
      threshold,
      statusApi: statusPath ? { ...statusApi, url: statusPath } : statusApi,
      fallBackAction: navigate('/dev/start', { params: { mode: 'clear' } }),
    };
    const texts = waitingTexts(name, 'It takes a few seconds');
    // Only the presence of `steps` counts, so `&steps` without a value is enough. The data and the
    // widget type below test the same condition and have to change together: `loadingBody` goes
    // with the rich widget, and the fixed image size with the plain one.
    const data: LoadingWidgetData = query.has('steps')
      ? { pollingContext, items: [texts], loadingBody: stepLooks(origin) }
      : { pollingContext, items: [{ ...texts, image: { height: 240, width: 240 } }] };
    const type = query.has('steps') ? 'RICH_LOADING_WIDGET' : 'LOADING_WIDGET';
    return page({ pn: 'Waiting', pgid: 'waiting' }, [slot('waiting', widget(type, data))], {
      ...neverCached,
      hardwareBackAction: backAction,
    });
  },
};

/**
 * Gives the look of a step by its status, not the steps themselves. Only a finished step has a
 * picture; one in progress shows its title alone.
 */
function stepLooks(origin: string): LoadingWidgetData['loadingBody'] {
  const image = picture(origin, 'bill_payments/check_verified.webp', { width: 24, height: 24 });
  return {
    PROCESSING: { title: richText('Asking') },
    SUCCESS: { image, title: richText('Done') },
  };
}
