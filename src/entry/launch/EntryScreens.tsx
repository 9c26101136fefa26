import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { handleHardwareBackPress, onBackKey } from '@/navigation/backKey';
import { openInPlaceOf } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';

interface Props {
  route: { params?: Partial<PageRouteParams> };
}

/** Opens the page that a link names, and closes itself. */
export function DeepLinkRoute({ route: { params = {} } }: Props) {
  const open = useEffectEvent(() => {
    const path = `/${(params.url ?? '').replace(/^https?:\/\/[^/?#]*/i, '').replace(/^\//, '')}`;
    openInPlaceOf(Routes.DeepLinkRoute, {
      name: Routes.Home,
      key: path,
      params: { ...params, url: path },
    });
  });
  useEffect(() => open(), []);
  return <EntrySpinner />;
}

/** Opens the page for a payment that another app has requested, and closes all other pages. */
export function IntentPay({ route: { params } }: Props) {
  const { handler } = useActionHandler();
  const open = useEffectEvent(() => {
    if (params?.url) {
      const { url, requestParams = {} } = params;
      void handler(
        {
          url,
          type: 'NAVIGATION',
          loginType: 'LOGIN_NOT_REQUIRED',
          tracking: {},
          params: requestParams,
        },
        { mode: 'clear' },
      );
    }
  });
  useEffect(() => {
    const stop = onBackKey(() => {
      handleHardwareBackPress('IntentPay');
      return true;
    });
    open();
    return stop;
  }, []);
  return <EntrySpinner />;
}

/** Covers the previous screen until the page of the entry opens. */
function EntrySpinner() {
  return (
    <View style={styles.backdrop}>
      <ActivityIndicator size="large" />
    </View>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
});
