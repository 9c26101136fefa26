import { useLayoutEffect, useRef } from 'react';
import { nativeModule } from '@/native/nativeModule';
import { now } from '@/platform/chance';

interface PickerCallbacks {
  onPicture: (path: string) => void;
  /** The user has chosen a file that isn't a picture. */
  onOtherFile: () => void;
  /** The user has chosen nothing, or the gallery couldn't open. */
  onNothing: () => void;
}

/** A second tap within this time, in milliseconds, is part of a double tap and opens nothing. */
const LONGEST_DOUBLE_TAP = 1_000;

/** Lets the user choose a picture with a code. */
export function usePicturePicker(callbacks: PickerCallbacks) {
  // The gallery may stay open for long, so the choice goes to the callbacks of the latest render.
  const latest = useRef<PickerCallbacks>(undefined);
  useLayoutEffect(() => {
    latest.current = callbacks;
    return () => {
      latest.current = undefined;
    };
  });

  const openedAt = useRef<number>(undefined);
  async function pickPicture(): Promise<void> {
    // An open gallery covers the button. If the user can tap again later than this, the phone must
    // have lost the first call.
    if (openedAt.current !== undefined && now() - openedAt.current < LONGEST_DOUBLE_TAP) {
      return;
    }
    openedAt.current = now();
    try {
      const { path, mime } = await nativeModule('ImagePicker').openImagePicker({
        width: 300,
        height: 300,
        cropping: false,
      });
      if (mime.startsWith('image/')) {
        latest.current?.onPicture(path);
      } else {
        latest.current?.onOtherFile();
      }
    } catch {
      latest.current?.onNothing();
    } finally {
      openedAt.current = undefined;
    }
  }
  return { pickPicture, isPicking: () => openedAt.current !== undefined };
}
