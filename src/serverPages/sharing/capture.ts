import type { RefObject } from 'react';
import type { HostInstance } from 'react-native';
import type { CaptureOptions } from 'react-native-view-shot';
import { limitWait } from '@/platform/async';

/** Captures a view as a PNG picture in Base64. */
export function captureView(view: RefObject<HostInstance | null>): Promise<string> {
  return limitWait(capture(view, { format: 'png' }));
}

/**
 * Captures a view as a JPEG picture in Base64, which is far smaller than a PNG picture. In the
 * browser, the library loads the view's pictures again and gives up on each after 15 s, so the
 * limit is longer.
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
 * Captures the whole screen as the `data:` address of a PNG picture. It isn't saved as a file,
 * because Android may put the file where the app that the user shares it with can't read it.
 */
export function captureWholeScreen(): Promise<string> {
  return limitWait(
    loadLibrary().then(({ captureScreen }) => captureScreen({ format: 'png', result: 'data-uri' })),
  );
}

const loadLibrary = () => import('react-native-view-shot');
