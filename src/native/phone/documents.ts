import { Platform } from 'react-native';
import { request } from 'react-native-permissions';
import { limitWait } from '@/platform/async';
import type { Documents } from '../contracts/storage';

const isAndroid = Platform.OS === 'android';
/** There an app writes into the shared folders itself, and only if the user lets it. */
const isBeforeAndroid10 = isAndroid && Number(Platform.Version) < 29;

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
      // There the library puts nothing between the phone's folder and this one.
      parentFolder: isBeforeAndroid10 ? `/${folder}` : folder,
      mimeType,
    };
    // Nor does it answer there when the copy fails.
    await limitWait(MediaCollection.copyToMediaStore(copy, 'Download', path), LONGEST_WRITE);
  },

  async openInViewer(path, mimeType) {
    const { android } = await loadLibrary();
    await android.actionViewIntent(path, mimeType);
  },
};

/** Loaded with the first document: most runs of the app save none. */
const loadLibrary = async () => (await import('react-native-blob-util')).default;
