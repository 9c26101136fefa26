import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { isIOS } from './platform';

export function copyToClipboard(text: string, showToast = true): void {
  if (showToast && isIOS) {
    // iPhones have no toasts. At once, so that what an action has to say may take its place.
    dispatch(triggerSnack({ snackbarType: 'INFO', message: 'Text Copied', duration: 2000 }));
  }
  unawaited(() => nativeModule('ClipboardModule').copyToClipboard(text, showToast));
}
