import type { RefObject } from 'react';
import type { HostInstance } from 'react-native';
import { limitWait } from '@/platform/async';

/** A view as a PNG picture in Base64. */
export function captureView(view: RefObject<HostInstance | null>): Promise<string> {
  return limitWait(
    loadLibrary().then(({ captureRef }) => captureRef(view, { format: 'png', result: 'base64' })),
  );
}

/**
 * The whole screen as the `data:` address of a PNG picture. Android may put a file where the app
 * that it is shared with can't read it.
 */
export function captureWholeScreen(): Promise<string> {
  return limitWait(
    loadLibrary().then(({ captureScreen }) => captureScreen({ format: 'png', result: 'data-uri' })),
  );
}

const loadLibrary = () => import('react-native-view-shot');
