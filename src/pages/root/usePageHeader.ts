import { useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useLayoutEffect, useRef } from 'react';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { headerOptions, useHeaderSetting } from './headerOptions';
import { pageAtHand } from './pageAtHand';

/** Keeps the screen's header that of its page. An error screen sets its own. */
export function usePageHeader(
  params: PageRouteParams,
  { page, pageKey }: { page?: PageResponse; pageKey: number },
  showsError: boolean,
): void {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const { theme, topInset } = useHeaderSetting();
  const isOpening = useRef(true);

  // Before the first frame, which would show the header that the route starts with.
  useLayoutEffect(() => {
    // Each call draws the whole navigator again, and the route starts with the page at hand.
    const isInPlace = isOpening.current && page === pageAtHand(params);
    isOpening.current = false;
    if (!showsError && !isInPlace) {
      navigation.setOptions(headerOptions(params, page, { theme, topInset }, pageKey));
    }
  }, [navigation, params, page, pageKey, showsError, theme, topInset]);
}
