/*
 * Copies a text and, where the system gives no sign of its own, confirms it with a short toast if
 * asked.
 */
import { setStringAsync } from 'expo-clipboard';
import { Platform, ToastAndroid } from 'react-native';
import type { ClipboardModule } from '../contracts/system';

/** Since Android 13, the system itself shows what was copied. */
const needsToast = Platform.OS === 'android' && Platform.Version < 33;

export const clipboardModule: ClipboardModule = {
  async copyToClipboard(text, showToast) {
    // Awaited first, so a rejected copy shows no toast.
    await setStringAsync(text);
    if (showToast && needsToast) {
      ToastAndroid.show('Copied', ToastAndroid.SHORT);
    }
  },
};
