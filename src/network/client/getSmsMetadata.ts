import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import type { SmsMetadataResponse } from '@/network/wire/SmsMetadataResponse';
import { SMS_PLAN_PATH } from './apiPaths';
import type { Endpoint } from './runEndpoint';

/** Asks which messages to read and upload. */
export const getSmsMetadata: Endpoint<void, SmsMetadataResponse> = {
  request: () => ({ url: SMS_PLAN_PATH }),
  answerOf: (body) => (body as ResponseEnvelope<SmsMetadataResponse> | null)?.RESPONSE ?? {},
};
