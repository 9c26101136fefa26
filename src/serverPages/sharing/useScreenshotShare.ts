import { useRef } from 'react';
import { nativeModule } from '@/native/nativeModule';
import { limitWait } from '@/platform/async';
import { SHORT_LINK } from '@/platform/settings/buildSettings';
import { useIsMounted } from '@/platform/ui/useIsMounted';
import { watchForReset } from '@/session/session';

/** Shares pictures of the whole screen. Callers have to check `isShareReady` before each share. */
export function useScreenshotShare() {
  const isShareReady = useRef(true);
  const isMounted = useIsMounted();

  async function shareScreenshot(): Promise<void> {
    const hasUserLeft = watchForReset();
    isShareReady.current = false;
    try {
      const { captureWholeScreen } = await import('./capture');
      const url = await captureWholeScreen();
      if (isMounted() && !hasUserLeft()) {
        // The share sheet may never answer, so the wait is limited. If the sheet is still open by
        // then, it covers the button that would share again.
        await limitWait(nativeModule('ShareSheet').open({ ...content, url }));
      }
    } catch {
      console.log('User declined');
    }
    isShareReady.current = true;
  }

  return { isShareReady: () => isShareReady.current, shareScreenshot };
}

const content = {
  title: 'Share Screenshot',
  message: `Sent you payment via UPI using Kavora. Let me know when you get it ${SHORT_LINK}`,
};
