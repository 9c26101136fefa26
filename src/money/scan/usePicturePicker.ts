import { useLayoutEffect, useRef } from 'react';
import { nativeModule } from '@/native/nativeModule';
import { now } from '@/platform/chance';

interface Picked {
  onPicture: (path: string) => void;
  /** The file can't hold a code. */
  onOtherFile: () => void;
  /** The user has left without a choice, or the phone has none to offer. */
  onNothing: () => void;
}

const LONGEST_DOUBLE_TAP = 1_000;

/** Lets the user pick one of the phone's pictures, for the code in it. */
export function usePicturePicker(picked: Picked) {
  // The phone's pictures may lie over the app for long: the choice meets the view as it is by then.
  const latest = useRef<Picked>(undefined);
  useLayoutEffect(() => {
    latest.current = picked;
    return () => {
      latest.current = undefined;
    };
  });

  const openedAt = useRef<number>(undefined);
  async function pickPicture(): Promise<void> {
    // Who taps later than that sees no pictures: the phone has lost the first call.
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
