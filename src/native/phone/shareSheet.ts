import { Platform } from 'react-native';
import type { ShareSingleOptions } from 'react-native-share';
import { limitWait } from '@/platform/async';
import type { ShareSheet } from '../contracts/system';

const isAndroid = Platform.OS === 'android';

/**
 * On Android, the library writes a picture to a file. Other apps can only read it from this
 * storage.
 */
const useInternalStorage = true;

/** The library is only loaded when something is shared. */
export const shareSheet: ShareSheet = {
  async open(content) {
    const { default: Share } = await import('react-native-share');
    // Many Android apps don't confirm that they have received the content. Then this fails as if
    // the user had closed the sheet.
    await Share.open({ ...content, useInternalStorage });
  },

  async openSingle(content) {
    const { default: Share } = await import('react-native-share');
    // The library would add an empty address to the text.
    const options = { ...content, url: content.url || undefined, useInternalStorage };
    // On iOS, the library never answers if it doesn't know the app.
    const { message: openedApp } = await limitWait(
      Share.shareSingle(options as ShareSingleOptions),
    );
    if (isAndroid && !openedApp) {
      throw new Error('The app is not installed: its page in the store was opened');
    }
  },
};
