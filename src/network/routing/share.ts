import type { ShareContext } from '@/network/wire/action';
import { reportEvent } from '@/platform/analytics/EventManager';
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
    reportEvent('ACTION_CLICKED', 'clientshare_failed', ['ALL'], { cv: url });
  }
}
