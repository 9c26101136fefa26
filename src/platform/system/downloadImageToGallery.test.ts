import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { setChance } from '@/platform/chance';
import { selectSnackbar } from '@/platform/ui/UiContextSlice';
import { downloadImageToGallery } from './downloadImageToGallery';

beforeEach(() => phone.reset());

function messageAfter(start: () => void) {
  const before = selectSnackbar(store.getState());
  return new Promise((resolve) => {
    const stop = store.subscribe(() => {
      const message = selectSnackbar(store.getState());
      if (message !== before) {
        stop();
        resolve(message);
      }
    });
    start();
  });
}

test('a picture is saved to the gallery, and the user learns whether that worked', async () => {
  const restoreChance = setChance({ now: () => 1700 });
  expect(await messageAfter(() => downloadImageToGallery('iVBOR', 'QR'))).toEqual({
    snackbarType: 'INFO',
    message: 'QR downloaded successfully in gallery!',
    duration: 2000,
  });
  expect(phone.modules.PhotoGallery.state.pictures).toEqual(['file:///cache/kv-qr-1700.png']);
  restoreChance();

  phone.reject('PhotoGallery', 'saveFile', new Error('full'));
  expect(await messageAfter(() => downloadImageToGallery('iVBOR'))).toMatchObject({
    snackbarType: 'ERROR',
    message: 'Failed to download QR',
  });
});
