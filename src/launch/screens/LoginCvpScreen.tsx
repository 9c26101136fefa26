import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/TesselImageComponent';
import { navigateToScreen } from '@/network/routing/navigateToScreen';
import { EventManager } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { requireAsset } from '@/platform/assets/requireAsset';
import { now } from '@/platform/chance/chance';
import { isIOS } from '@/platform/system/platform';
import { actuatedNormalizeVertical, windowHeight, windowWidth } from '@/platform/system/scaling';
import { statusBarHeight } from '@/platform/system/statusBarHeight';
import { SystemBarManager } from '@/platform/system/SystemBarManager';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';

import type { ButtonValue } from '@/network/wire/ButtonValue';

const continueButton: ButtonValue = {
  type: 'RichButtonValue',
  title: 'Continue',
  buttonViewType: 'SOLID',
  buttonTextWeight: 'semibold',
  buttonTextSize: 18,
  borderRadius: 8,
};

/** What the app is good for, once, between the login and the page that it leads to. */
export function LoginCvpScreen({ route: { params } }: { route: { params?: { url?: string } } }) {
  const { url = '' } = params ?? {};
  const topInset = usePlatformSafeArea().insets.top;
  const marginTop = isIOS
    ? actuatedNormalizeVertical(48) + topInset
    : actuatedNormalizeVertical(64) + statusBarHeight;
  const height = windowHeight - (marginTop - statusBarHeight + actuatedNormalizeVertical(88));

  useEffect(() => {
    SystemBarManager.setStatusBarTheme(true);
    EventManager.triggerGenericClientEvent(
      {
        eventName: 'LOGIN_CVP_pg_ld',
        eventType: EVENT_TYPE.PAGE_LOAD,
        params: { t: now(), navigationUrl: url },
      },
      ['ALL'],
    );
  }, [url]);

  return (
    <View style={styles.screen}>
      <TesselImageComponent
        value={{ requireSource: requireAsset('LOGIN_CVP'), type: 'ImageValue' }}
        resizeMode="contain"
        style={{ marginTop, width: windowWidth, height }}
      />
      <View style={styles.button}>
        <TesselButton
          value={continueButton}
          onClick={() => navigateToScreen({ url, params: { mode: 'clear' } })}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  button: {
    position: 'absolute',
    bottom: actuatedNormalizeVertical(23),
    left: 24,
    minWidth: windowWidth - actuatedNormalizeVertical(48),
  },
});
