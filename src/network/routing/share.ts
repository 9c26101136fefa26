import type { ShareContext } from '@/network/wire/action';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
import { makeUpcall, startUpcall } from '@/platform/upcalls/makeUpcall';

/** Opens the share sheet with the texts and the picture of a share action. */
export async function share(context: ShareContext): Promise<void> {
  const url = context.image?.source;
  try {
    const picture =
      context.base64ImageString || (url && (await makeUpcall('imageUrlToBase64', url)));
    startUpcall('openShareDialog', {
      title: 'Share',
      message: context.text?.text,
      url: picture ? `data:image/png;base64,${picture}` : undefined,
      shareSingle: context.shareSingle,
      social: context.shareSocialType,
      mobileNumber: context.shareMobileNumber,
    });
  } catch {
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
        eventName: 'clientshare_failed',
        params: { cv: url },
      },
      ['ALL'],
    );
  }
}
