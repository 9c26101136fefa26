import { nativeModule } from '@/native/nativeModule';
import { now } from '@/platform/chance';
import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from '@/platform/ui/UiContextSlice';

/**
 * Saves a PNG picture, given as Base64, to the phone's gallery, and tells the user if it worked.
 */
export function downloadImageToGallery(picture: string, name = 'Image'): void {
  void save(picture).then(
    () => showMessage('INFO', `${name} downloaded successfully in gallery!`),
    () => showMessage('ERROR', 'Failed to download QR'),
  );
}

function showMessage(snackbarType: 'INFO' | 'ERROR', message: string): void {
  dispatch(triggerSnack({ snackbarType, message, duration: 2000 }));
}

async function save(picture: string): Promise<void> {
  const file = await nativeModule('CacheFolder').writeFile(`kv-qr-${now()}.png`, picture);
  await nativeModule('PhotoGallery').saveFile(file);
}
