import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { navigateToScreen } from '@/network/routing/navigateToScreen';
import type { ButtonValue } from '@/network/wire/value';
import { reportEvent } from '@/platform/analytics/EventManager';
import { requireAsset } from '@/platform/assets/requireAsset';
import { now } from '@/platform/chance';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { SystemBarManager } from '@/platform/system/SystemBarManager';
import { actuatedNormalizeVertical, windowWidth } from '@/platform/system/windowSize';

const continueButton: ButtonValue = {
  type: 'RichButtonValue',
  title: 'Continue',
  buttonViewType: 'SOLID',
  buttonTextWeight: 'semibold',
  buttonTextSize: 18,
  borderRadius: 8,
};

const MARGIN_TOP = actuatedNormalizeVertical(isIOS ? 48 : 64);

/** Shows after a login what the app offers, before the user continues to the page at `url`. */
export function LoginCvpScreen({ route: { params } }: { route: { params?: { url?: string } } }) {
  const { url = '' } = params ?? {};
  const { insets } = usePlatformSafeArea();

  useEffect(() => {
    SystemBarManager.setStatusBarTheme(true);
    reportEvent('Page_Load', 'LOGIN_CVP_pg_ld', ['ALL'], { t: now(), navigationUrl: url });
  }, [url]);

  return (
    <View style={styles.screen}>
      <TesselImageComponent
        value={{ requireSource: requireAsset('LOGIN_CVP'), type: 'ImageValue' }}
        resizeMode="contain"
        style={[styles.picture, { marginTop: MARGIN_TOP + insets.top }]}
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
  // The margin leaves room for the button.
  picture: { flex: 1, width: windowWidth, marginBottom: actuatedNormalizeVertical(88) },
  button: {
    position: 'absolute',
    bottom: actuatedNormalizeVertical(23),
    left: 24,
    minWidth: windowWidth - actuatedNormalizeVertical(48),
  },
});
