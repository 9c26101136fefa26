import type { ImagePicker, QRScannerModule, ScannerOpening } from '../contracts/scanner';
import { SCANNER_STATE_EVENT } from '../contracts/scanner';
import { scannerCalls } from '../scannerCalls';
import { createSignal } from '../signal';

let opening: ScannerOpening = null;
const raised = createSignal<{ event: string; payload?: unknown }>();

export const imagePicker: ImagePicker = {
  async openImagePicker({ width, height, cropping }) {
    const { launchImageLibraryAsync } = await import('expo-image-picker');
    // The picture keeps its size, because a small code may be unreadable in a smaller copy.
    const { assets } = await launchImageLibraryAsync({
      mediaTypes: ['images'],
      allowsEditing: cropping,
      aspect: [width, height],
    });
    const [picked] = assets ?? [];
    if (!picked) {
      throw new Error('User cancelled image selection');
    }
    return { path: picked.uri, mime: picked.mimeType ?? 'image/jpeg' };
  },
};

/** The app itself draws the full-screen scanner. This module only knows whether it is open. */
export const qrScannerModule: QRScannerModule = scannerCalls({
  opening: () => opening,
  setOpening: (next) => {
    opening = next;
    raised.send({ event: SCANNER_STATE_EVENT, payload: next });
  },
  raise: (event, payload) => raised.send({ event, payload }),
  pickPicture: () => imagePicker.openImagePicker({ width: 300, height: 300, cropping: false }),
});

export function listenToScanner(name: string, listener: (payload: unknown) => void): () => void {
  if (name === SCANNER_STATE_EVENT) {
    listener(opening);
  }
  return raised.listen(({ event, payload }) => event === name && listener(payload));
}
