import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';

export function copyToClipboard(text: string, showToast = true): void {
  unawaited(() => nativeModule('ClipboardModule').copyToClipboard(text, showToast));
}
