import type { UpdateProgress, UpdateState } from '@/native/contracts/appUpdate';
import { ownEntry } from '@/platform/json';
import type { InAppUpdateConfig } from '@/platform/remoteConfig/defaults/appSettings';

/** The state of an update of the app. */
export interface InAppUpdateData extends Omit<UpdateProgress, 'errorCode'> {
  /** False while the page hides the banner, because the user has scrolled down. */
  canRenderWidget: boolean;
}

export const noUpdate: InAppUpdateData = { canRenderWidget: true, updateState: 'Unknown' };

/** The phone and the pages each report only their own fields, so the other fields are kept. */
export const changeUpdate = (
  data: InAppUpdateData,
  change: Partial<InAppUpdateData>,
): InAppUpdateData => ({ ...data, ...change });

const stages: Partial<Record<UpdateState, keyof InAppUpdateConfig['resources']>> = {
  Available: 'available',
  Downloading: 'downloading',
  Downloaded: 'downloaded',
};

/** Whether an update is available, is being downloaded or can be installed. */
export const hasUpdate = ({ updateState }: InAppUpdateData): boolean =>
  ownEntry(stages, updateState) !== undefined;

interface Banner {
  icon: string;
  title: string;
  /** The text of the button. Undefined if there is nothing to press. */
  cta?: string;
  /** The progress of a download. Undefined before its first part and after its last one. */
  percent?: number;
}

/** Returns what the banner shows, or undefined if there is no banner. */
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
