import type { CameraViewProps } from './contracts/scanner';

/** The camera's live picture, on a phone. */
export function CameraView(_props: CameraViewProps) {
  return null;
}
