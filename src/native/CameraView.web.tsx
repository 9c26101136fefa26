import type { CameraViewProps } from './contracts/scanner';

/** The camera's live picture, in the browser. */
export function CameraView(_props: CameraViewProps) {
  return null;
}
