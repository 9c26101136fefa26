import { nativeModule } from '@/native/nativeModule';
import type { ShareRequest } from '@/network/wire/action';
import { reportEvent } from '@/platform/analytics/EventManager';
import { errorText } from '@/platform/json';

/** Shares a text and a picture, and logs whether that worked. Never throws. */
export async function openShareDialog(request: ShareRequest): Promise<void> {
  const shareURL = withoutPicture(request.url);
  try {
    await shareOrThrow(request);
    report('clientshare_successfully', { shareURL });
  } catch (error) {
    report('clientshare_failed', { shareURL, error: errorText(error) });
  }
}

/**
 * Opens the phone's share sheet, or shares directly with one phone number in one app. Waits for the
 * phone's answer, and throws an error if nothing was shared.
 */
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

/** Removes the picture from a `data:` address, because the log doesn't need it. */
const withoutPicture = (url?: string) => url?.replace(/^(data:[^,]*,).*$/s, '$1');

function report(eventName: string, params: Record<string, string | undefined>): void {
  reportEvent('ACTION_CLICKED', eventName, ['ALL'], params);
}
