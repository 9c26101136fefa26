import type { Attributes } from '@/native/contracts/analyticsServices';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import { EventManager } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { now } from '@/platform/chance/chance';
import { getStartEndAndDelayTime } from '@/platform/time/getStartEndAndDelayTime';
import type { CallOutcome } from './CallRequest';

export type NetworkCallSubType = 'PAGE_FETCH' | 'ACTION' | 'USER_STATE' | 'HAS_USER_STATE_CHANGED';

/** What was known when the call started. */
export interface CallStart {
  startedAt: number;
  isSimExist: boolean;
}

export function reportNetworkCall(
  subType: NetworkCallSubType,
  { startedAt, isSimExist }: CallStart,
  outcome: CallOutcome,
  ownParams?: Attributes,
): void {
  const params = {
    subType,
    ...ownParams,
    isSimExist,
    ...outcomeParams(outcome),
    ...getStartEndAndDelayTime(startedAt, now()),
  };
  EventManager.triggerGenericClientEvent(
    {
      eventType: EVENT_TYPE.NETWORK_CALL,
      eventName: EVENT_TYPE.NETWORK_CALL,
      params: Object.fromEntries(Object.entries(params).filter(([, value]) => value !== undefined)),
    },
    ['Relic'],
  );
}

function outcomeParams({ data, error, meta }: CallOutcome): Attributes {
  if (error) {
    return {
      responseType: error.name === 'AbortError' ? 'TIMEOUT' : 'FAILURE',
      apiResponseStatus: error.name,
    };
  }
  const { response } = meta;
  return {
    responseType: 'SUCCESS',
    apiResponseStatus: response && String(response.status),
    isUPISessionActive: (data as ResponseEnvelope | null)?.SESSION?.isUPISessionActive,
    x_request_id: response?.headers.get('x-request-id') ?? undefined,
  };
}
