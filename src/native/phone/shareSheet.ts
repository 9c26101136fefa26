import { Platform } from 'react-native';
import type { ShareSingleOptions } from 'react-native-share';
import { limitWait } from '@/platform/async';
import type { ShareSheet } from '../contracts/system';

const isAndroid = Platform.OS === 'android';

/** Android writes a picture into a file, which another app may read only from this storage. */
const useInternalStorage = true;

/** The library is loaded by the first thing that is shared. */
export const shareSheet: ShareSheet = {
  async open(content) {
    const { default: Share } = await import('react-native-share');
    // Many Android apps don't say that they took it: this fails then, as if the sheet was closed.
    await Share.open({ ...content, useInternalStorage });
  },

  async openSingle(content) {
    const { default: Share } = await import('react-native-share');
    // An empty address would be added to the text.
    const options = { ...content, url: content.url || undefined, useInternalStorage };
    // On iOS the library never answers for an app that it doesn't know.
    const { message: openedApp } = await limitWait(
      Share.shareSingle(options as ShareSingleOptions),
    );
    if (isAndroid && !openedApp) {
      throw new Error('The app is not installed: its page in the store was opened');
    }
  },
};
