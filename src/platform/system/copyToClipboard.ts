import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { isIOS } from './platform';

export function copyToClipboard(text: string, showToast = true): void {
  if (showToast && isIOS) {
    // iPhones have no toasts, so the app shows a message. It appears before the text has been
    // copied, so that a later message, such as that of an action, can replace it.
    dispatch(triggerSnack({ snackbarType: 'INFO', message: 'Text Copied', duration: 2000 }));
  }
  unawaited(() => nativeModule('ClipboardModule').copyToClipboard(text, showToast));
}
