import type { UpdateProgress, UpdateState } from '@/native/contracts/appUpdate';
import { ownEntry } from '@/platform/json';
import type { InAppUpdateConfig } from '@/platform/remoteConfig/defaults/appSettings';

/** How far an update of the app has come. */
export interface InAppUpdateData extends Omit<UpdateProgress, 'errorCode'> {
  /** A page may want the banner away while it is scrolled down. */
  canRenderWidget: boolean;
}

export const noUpdate: InAppUpdateData = { canRenderWidget: true, updateState: 'Unknown' };

/** The phone and the pages each tell of their own fields, at any time. */
export const changeUpdate = (
  data: InAppUpdateData,
  change: Partial<InAppUpdateData>,
): InAppUpdateData => ({ ...data, ...change });

const stages: Partial<Record<UpdateState, keyof InAppUpdateConfig['resources']>> = {
  Available: 'available',
  Downloading: 'downloading',
  Downloaded: 'downloaded',
};

/** Whether the user has something to do about the update, or to wait for. */
export const isUnderWay = ({ updateState }: InAppUpdateData): boolean =>
  ownEntry(stages, updateState) !== undefined;

interface Banner {
  icon: string;
  title: string;
  /** The text of the button; none while there is nothing to press. */
  cta?: string;
  /** Of the download; none before its first part and after its last one. */
  percent?: number;
}

/** What the banner shows, if anything. */
export function updateBanner(
  data: InAppUpdateData,
  { resources }: Pick<InAppUpdateConfig, 'resources'>,
): Banner | undefined {
  const { canRenderWidget, updateState, downloadedSize = 0, totalDownloadSize = 0 } = data;
  const stage = ownEntry(stages, updateState);
  if (!canRenderWidget || !stage) {
    return undefined;
  }
  const { icon, title, cta } = resources[stage];
  const percent = totalDownloadSize > 0 ? (downloadedSize / totalDownloadSize) * 100 : 0;
  return {
    icon,
    title,
    cta: stage === 'downloading' ? undefined : cta,
    percent: percent > 0 && percent < 100 ? percent : undefined,
  };
}
