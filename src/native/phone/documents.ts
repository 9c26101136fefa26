import { Platform } from 'react-native';
import { request } from 'react-native-permissions';
import { limitWait } from '@/platform/async';
import type { Documents } from '../contracts/storage';

const isAndroid = Platform.OS === 'android';
/**
 * Before Android 10, the app writes to the shared folders itself, which needs the user's
 * permission.
 */
const isBeforeAndroid10 = isAndroid && Number(Platform.Version) < 29;

/** Milliseconds. */
const LONGEST_WRITE = 20_000;

export const documents: Documents = {
  async write(name, content) {
    const { fs } = await loadLibrary();
    const folder = isAndroid ? fs.dirs.DownloadDir : fs.dirs.DocumentDir;
    const path = `${folder}/${name}`;
    await limitWait(fs.writeFile(path, content, 'base64'), LONGEST_WRITE);
    return path;
  },

  async copyToDownloads(path, folder, mimeType) {
    const { MediaCollection } = await loadLibrary();
    if (isBeforeAndroid10) {
      await request('android.permission.WRITE_EXTERNAL_STORAGE');
    }
    const copy = {
      name: path.replace(/^.*\//, ''),
      // Before Android 10, the library adds no slash between the path of the downloads and this
      // one.
      parentFolder: isBeforeAndroid10 ? `/${folder}` : folder,
      mimeType,
    };
    // Before Android 10, the library also doesn't answer if the copy fails.
    await limitWait(MediaCollection.copyToMediaStore(copy, 'Download', path), LONGEST_WRITE);
  },

  async openInViewer(path, mimeType) {
    const { android } = await loadLibrary();
    await android.actionViewIntent(path, mimeType);
  },
};

/** The library is only loaded for the first document, because most runs of the app save none. */
const loadLibrary = async () => (await import('react-native-blob-util')).default;
