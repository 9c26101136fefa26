import type { PageResponse } from '@/network/wire/PageResponse';
import { currentState } from '@/platform/store/storeRef';
import { UserIntent } from '@/scan/HomeIntentSlice';

/** What the events of a page tell about it; empty for a page that is not to be reported. */
export function getPageTrackingData(
  page: PageResponse | undefined,
  address?: string,
): Record<string, string> {
  const context = page?.pageData?.trackingContext;
  if (!context) {
    return {};
  }
  const { tracking, ...own } = context;
  const attributes = { ...own, ...tracking } as Record<string, string>;
  if (address === '/homepage') {
    const opensCamera = currentState()?.homeIntent.homeQRIntent === UserIntent.UPI;
    attributes.default_camera_ON = String(opensCamera);
  }
  return attributes;
}
