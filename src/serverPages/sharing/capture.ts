import type { RefObject } from 'react';
import type { HostInstance } from 'react-native';
import type { CaptureOptions } from 'react-native-view-shot';
import { limitWait } from '@/platform/async';

/** A view as a PNG picture in Base64. */
export function captureView(view: RefObject<HostInstance | null>): Promise<string> {
  return limitWait(capture(view, { format: 'png' }));
}

/**
 * The same as a JPEG picture, which is far smaller. In the browser the library loads the view's
 * pictures again, and gives up one that doesn't come after 15 s.
 */
export function captureViewAsJpeg(view: RefObject<HostInstance | null>): Promise<string> {
  return limitWait(capture(view, { format: 'jpg', quality: 0.9 }), 20_000);
}

async function capture(
  view: RefObject<HostInstance | null>,
  options: CaptureOptions,
): Promise<string> {
  const { captureRef } = await loadLibrary();
  return captureRef(view, { ...options, result: 'base64' });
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
