import { useLayoutEffect, useRef } from 'react';
import { nativeModule } from '@/native/nativeModule';

interface Picked {
  onPicture: (path: string) => void;
  /** The file can't hold a code. */
  onOtherFile: () => void;
  /** The user has left without a choice, or the phone has none to offer. */
  onNothing: () => void;
}

/** Lets the user pick one of the phone's pictures, for the code in it. */
export function usePicturePicker(picked: Picked): () => Promise<void> {
  // The phone's pictures may lie over the app for long: the choice meets the view as it is by then.
  const latest = useRef<Picked>(undefined);
  useLayoutEffect(() => {
    latest.current = picked;
    return () => {
      latest.current = undefined;
    };
  });

  const isOpen = useRef(false);
  return async () => {
    if (isOpen.current) {
      return;
    }
    isOpen.current = true;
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
      isOpen.current = false;
    }
  };
}
