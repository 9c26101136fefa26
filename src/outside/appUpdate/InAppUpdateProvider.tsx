import { createContext, use, useEffect, useReducer, type PropsWithChildren } from 'react';
import { TabBannerContext } from '@/designsystem/layout/useTabBarStyle';
import type { InAppUpdateConfig } from '@/platform/remoteConfig/defaults/appSettings';
import { fetchInAppUpdateConfig } from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { followUpdate, handleInstallClicked, handleUpdateClicked } from './storeUpdate';
import { changeUpdate, isUnderWay, noUpdate, type InAppUpdateData } from './updateBanner';

interface InAppUpdate {
  data: InAppUpdateData;
  config: InAppUpdateConfig;
  handleUpdateClicked: () => Promise<void>;
  handleInstallClicked: () => void;
  handleScrollEvent: (canRenderWidget: boolean) => void;
}

const InAppUpdateContext = createContext<InAppUpdate | undefined>(undefined);

export const BANNER_HEIGHT = 44;

/** Follows an update of the app from the store, where the remote settings allow one. */
export function InAppUpdateProvider({ children }: PropsWithChildren) {
  const config = useSetting(fetchInAppUpdateConfig);
  const [data, change] = useReducer(changeUpdate, noUpdate);
  const { isEnabled } = config;
  useEffect(() => (isEnabled ? followUpdate(change) : undefined), [isEnabled]);
  const handleScrollEvent = (canRenderWidget: boolean) => change({ canRenderWidget });
  const bannerHeight = isEnabled && isUnderWay(data) ? BANNER_HEIGHT : 0;
  return (
    <InAppUpdateContext
      value={{ data, config, handleUpdateClicked, handleInstallClicked, handleScrollEvent }}
    >
      {/* A download doesn't change this: pages and tabs are not drawn again with its progress. */}
      <TabBannerContext value={{ bannerHeight, handleScrollEvent }}>{children}</TabBannerContext>
    </InAppUpdateContext>
  );
}

/** Its view is drawn again with each part of a download. */
export function useInAppUpdate(): InAppUpdate {
  const update = use(InAppUpdateContext);
  if (!update) {
    throw new Error('useInAppUpdate must be used within a InAppUpdateProvider');
  }
  return update;
}
