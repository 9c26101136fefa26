import {
  GRAVITY_SENSOR_EVENT,
  SCANNER_STATE_EVENT,
  type ScannerOpening,
} from '@/native/contracts/scanner';
import { scannerCalls } from '@/native/scannerCalls';
import { defineModule } from '../defineModule';
import { button, create, drawWhile, group, openTitled } from '../overlays';
import { isInPage } from '../phoneMemory';
import { loadPicture, mimeOf, photoName } from '../pictures';
import { photoGallery } from './system';

/**
 * The full-screen scanner, and the phone's camera for all views that show its picture. This shows a
 * code to the camera:
 * `phone.modules.QRScannerModule.change({ inView: 'code', code: 'upi://pay?pa=…' })`
 */
export const qrScannerModule = defineModule('QRScannerModule', {
  kept: {
    inView: 'nothing' as 'nothing' | 'code' | 'picture' | 'computerCamera',
    /** The text of the code. */
    code: '',
    /** The path of the picture. */
    picture: '',
    /** If this is true, the camera can't be started. A running camera stays on. */
    isCameraBroken: false,
  },
  run: {
    opening: null as ScannerOpening,
    /** The number of views with a live picture, which must never exceed one. */
    liveCameras: 0,
    isTorchOn: false,
  },
  calls: (module) =>
    scannerCalls({
      opening: () => module.state.opening,
      setOpening: (opening) => module.change({ opening }),
      raise: module.raise,
      pickPicture: () =>
        imagePicker.calls.openImagePicker({ width: 300, height: 300, cropping: false }),
    }),
  stateEvents: { [SCANNER_STATE_EVENT]: ({ opening }) => opening },
});

interface Picker {
  choose: (path: string) => void;
  leave: () => void;
}

/**
 * Shows the pictures in the gallery. In tests, nobody can choose one, so they have to script the
 * answer.
 */
export const imagePicker = defineModule('ImagePicker', {
  run: { picker: null as Picker | null },
  calls: (module) => ({
    openImagePicker: async () => {
      module.state.picker?.leave();
      const path = await new Promise<string | undefined>((resolve) => {
        const end = (chosen?: string) => {
          module.change({ picker: null });
          resolve(chosen);
        };
        if (isInPage) {
          module.change({ picker: { choose: end, leave: () => end() } });
        } else {
          end();
        }
      });
      if (path === undefined) {
        throw new Error('User cancelled image selection');
      }
      return { path, mime: mimeOf(path) };
    },
  }),
});

if (isInPage) {
  drawWhile(imagePicker, ({ picker }) => picker, drawPicker);
}

function drawPicker({ choose, leave }: Picker): () => void {
  const photos = photoGallery.state.pictures.map((path) => photoButton(path, choose)).toReversed();
  const body =
    photos.length > 0
      ? [group('photos', ...photos)]
      : [create('small', { textContent: 'No photos yet' })];
  return openTitled('Photos', { title: 'Photos', body }, leave);
}

function photoButton(path: string, choose: (path: string) => void): HTMLButtonElement {
  const name = photoName(path);
  const made = button(name, () => choose(path));
  loadPicture(path).then(
    (picture) => {
      picture.alt = name;
      made.replaceChildren(picture);
    },
    // Files that aren't pictures keep their name as the button's text.
    () => undefined,
  );
  return made;
}

export const gravitySensorModule = defineModule('GravitySensorModule', {
  kept: { isUpright: false },
  run: { isRunning: false },
  calls: (module) => ({
    initialise: async () => undefined,
    startUpdates: async () => module.change({ isRunning: true }),
    stopUpdates: async () => module.change({ isRunning: false }),
  }),
});

gravitySensorModule.whenChanged(({ state: { isRunning, isUpright }, before }) => {
  if (isRunning && isUpright !== before.isUpright) {
    gravitySensorModule.raise(GRAVITY_SENSOR_EVENT, { isVertical: isUpright });
  }
});
