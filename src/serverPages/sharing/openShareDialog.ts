import { nativeModule } from '@/native/nativeModule';
import type { ShareRequest } from '@/network/wire/action';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
import { errorText } from '@/platform/json';

/** Shares a text and a picture by the phone's share sheet, or straight to one number in one app. */
export async function openShareDialog(request: ShareRequest): Promise<void> {
  const shareURL = withoutContent(request.url);
  try {
    await shareOrThrow(request);
    report('clientshare_successfully', { shareURL });
  } catch (error) {
    report('clientshare_failed', { shareURL, error: errorText(error) });
  }
}

/** Ends when the phone tells how it went, and fails when nothing was shared. */
export function shareOrThrow(request: ShareRequest): Promise<void> {
  const { url, shareSingle, social, mobileNumber } = request;
  const title = request.title || 'Share';
  const message = request.message ?? '';
  const sheet = nativeModule('ShareSheet');
  return shareSingle && mobileNumber
    ? sheet.openSingle({
        title,
        message,
        url: url ?? '',
        social: social ?? 'whatsapp',
        whatsAppNumber: mobileNumber,
      })
    : sheet.open({ title, message, url });
}

/** The address without the picture that it may carry, which no report needs. */
const withoutContent = (url?: string) => url?.replace(/^(data:[^,]*,).*$/s, '$1');

function report(eventName: string, params: Record<string, string | undefined>): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED, eventName, params },
    ['ALL'],
  );
}
