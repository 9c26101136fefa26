import type { Action } from '@/network/wire/Action';
import type { ShareContext } from '@/network/wire/ShareContext';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { callService } from '@/platform/services/callService';
import { startService } from '@/platform/services/startService';
import { HELD_BACK, type StepOutcome } from './Answer';

/** Opens the share sheet; an answer that gives nothing to share goes nowhere. */
export function shareStep({ params }: Action): StepOutcome {
  const context = params?.dataAction?.shareContext;
  if (!context) {
    return HELD_BACK;
  }
  // Fetching the picture holds nothing else up.
  void share(context);
}

async function share(context: ShareContext): Promise<void> {
  const url = context.image?.source;
  try {
    const picture =
      context.base64ImageString || (url && (await callService('imageUrlToBase64', url)));
    startService('openShareDialog', {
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
