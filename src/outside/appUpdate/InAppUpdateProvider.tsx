import { createContext, use, useEffect, useReducer, type PropsWithChildren } from 'react';
import { TabBannerContext } from '@/designsystem/layout/useTabBarStyle';
import type { InAppUpdateConfig } from '@/platform/remoteConfig/defaults/appSettings';
import { fetchInAppUpdateConfig } from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { followUpdate, handleInstallClicked, handleUpdateClicked } from './storeUpdate';
import { changeUpdate, hasUpdate, noUpdate, type InAppUpdateData } from './updateBanner';

interface InAppUpdate {
  data: InAppUpdateData;
  config: InAppUpdateConfig;
  handleUpdateClicked: () => Promise<void>;
  handleInstallClicked: () => void;
  handleScrollEvent: (canRenderWidget: boolean) => void;
}

const InAppUpdateContext = createContext<InAppUpdate | undefined>(undefined);

export const BANNER_HEIGHT = 44;

/** Follows an update of the app from the store, if the remote settings allow updates. */
export function InAppUpdateProvider({ children }: PropsWithChildren) {
  const config = useSetting(fetchInAppUpdateConfig);
  const [data, change] = useReducer(changeUpdate, noUpdate);
  const { isEnabled } = config;
  useEffect(() => (isEnabled ? followUpdate(change) : undefined), [isEnabled]);
  const handleScrollEvent = (canRenderWidget: boolean) => change({ canRenderWidget });
  const bannerHeight = isEnabled && hasUpdate(data) ? BANNER_HEIGHT : 0;
  return (
    <InAppUpdateContext
      value={{ data, config, handleUpdateClicked, handleInstallClicked, handleScrollEvent }}
    >
      {/* The progress of a download doesn't change this value, and so renders no page again. */}
      <TabBannerContext value={{ bannerHeight, handleScrollEvent }}>{children}</TabBannerContext>
    </InAppUpdateContext>
  );
}

/** A view that calls this is rendered again with each step of a download. */
export function useInAppUpdate(): InAppUpdate {
  const update = use(InAppUpdateContext);
  if (!update) {
    throw new Error('useInAppUpdate must be used within a InAppUpdateProvider');
  }
  return update;
}
