import { nativeModule } from '@/native/nativeModule';
import { now } from '@/platform/chance';
import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from '@/platform/ui/UiContextSlice';

/** Saves a PNG picture, given as Base64, to the phone's gallery; a message tells how it went. */
export function downloadImageToGallery(picture: string, name = 'Image'): void {
  void save(picture).then(
    () => tell('INFO', `${name} downloaded successfully in gallery!`),
    () => tell('ERROR', 'Failed to download QR'),
  );
}

function tell(snackbarType: 'INFO' | 'ERROR', message: string): void {
  dispatch(triggerSnack({ snackbarType, message, duration: 2000 }));
}

async function save(picture: string): Promise<void> {
  const file = await nativeModule('CacheFolder').writeFile(`kv-qr-${now()}.png`, picture);
  await nativeModule('PhotoGallery').saveFile(file);
}
