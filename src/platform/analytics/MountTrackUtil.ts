import { sameText } from '@/platform/text/sameText';

export const MountTriggerPoints = sameText(
  'APP_LAUNCH',
  'CAMERA_HOLDER_PAGE',
  'BOTTOM_TAB_MOUNT',
  'SCAN_AND_PAY_MOUNT',
);
export type MountTriggerPoints = keyof typeof MountTriggerPoints;

/** Tells a cold first render from a later one. */
export class MountTrackUtil {
  private static instance?: MountTrackUtil;
  private readonly isFirstMount = new Map<string, boolean>(
    Object.values(MountTriggerPoints).map((point) => [point, true]),
  );

  static getInstance(): MountTrackUtil {
    MountTrackUtil.instance ??= new MountTrackUtil();
    return MountTrackUtil.instance;
  }

  /** True the first time a point is asked for; nothing for a text that names no point. */
  fetchAndUpdateIsFirstMount(point: string): boolean | undefined {
    const isFirst = this.isFirstMount.get(point);
    if (isFirst) {
      this.isFirstMount.set(point, false);
    }
    return isFirst;
  }
}
