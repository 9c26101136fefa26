/*
 * Asks the native campaign module for its message when a page listed in the remote config is in
 * front, and again on each return to it.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';
import { parseOr } from '@/platform/json/parseOr';
import { DefaultInappConfig } from '@/platform/remoteConfig/defaults/InappConfig';
import { useRemoteConfig } from '@/platform/remoteConfig/useRemoteConfig';

/** Lets a running campaign show its message on the pages that are open to them. */
export function useInAppCampaign(url: string): void {
  const isInFront = useIsFocused();
  const config = parseOr(useRemoteConfig()?.inapp_config?.asString(), DefaultInappConfig);
  // The whole address must match: a listed '/a' does not cover '/a?b=1'. Without a list no page is
  // open.
  const isOpenToCampaigns = Boolean(config.pageUrls?.includes(url));

  useEffect(() => {
    if (isInFront && isOpenToCampaigns) {
      unawaited(() => nativeModule('MoEngageSdk').showInApp());
    }
  }, [isInFront, isOpenToCampaigns, url]);
}
