import { createSelector } from '@reduxjs/toolkit';
import { createContext, use, useEffect, useReducer, type PropsWithChildren } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '@/app/store';
import { BannerHeightContext } from '@/designsystem/layout/useTabBarStyle';
import type { InAppUpdateConfig } from '@/platform/remoteConfig/defaults/appSettings';
import { fetchInAppUpdateConfig } from '@/platform/remoteConfig/getters';
import { followUpdate, handleInstallClicked, handleUpdateClicked } from './storeUpdate';
import { changeUpdate, isUnderWay, noUpdate, type InAppUpdateData } from './updateBanner';

type HandleScroll = (canRenderWidget: boolean) => void;

interface InAppUpdate {
  data: InAppUpdateData;
  config: InAppUpdateConfig;
  handleUpdateClicked: () => void;
  handleInstallClicked: () => void;
  handleScrollEvent: HandleScroll;
}

const InAppUpdateContext = createContext<InAppUpdate | undefined>(undefined);
const ScrollContext = createContext<HandleScroll>(() => undefined);

export const BANNER_HEIGHT = 44;

const selectConfig = createSelector([(state: RootState) => state.RemoteConfig], () =>
  fetchInAppUpdateConfig(),
);

/** Follows an update of the app from the store, where the remote settings allow one. */
export function InAppUpdateProvider({ children }: PropsWithChildren) {
  const config = useSelector(selectConfig);
  const [data, change] = useReducer(changeUpdate, noUpdate);
  const { isEnabled } = config;
  useEffect(() => (isEnabled ? followUpdate(change) : undefined), [isEnabled]);
  const handleScrollEvent: HandleScroll = (canRenderWidget) => change({ canRenderWidget });
  return (
    <InAppUpdateContext
      value={{ data, config, handleUpdateClicked, handleInstallClicked, handleScrollEvent }}
    >
      <ScrollContext value={handleScrollEvent}>
        <BannerHeightContext value={isEnabled && isUnderWay(data) ? BANNER_HEIGHT : 0}>
          {children}
        </BannerHeightContext>
      </ScrollContext>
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

/** For pages, which no download draws again: takes the banner away and brings it back. */
export const useBannerScroll = (): HandleScroll => use(ScrollContext);
