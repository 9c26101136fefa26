import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { unawaited } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';

/** Shows the installed version of the app, once the phone has told it. */
export function AppVersion() {
  const [version, setVersion] = useState('');

  useEffect(() => unawaited(async () => setVersion(await readVersion())), []);

  return (
    <View style={styles.line}>
      <TextView
        variant={TypographyVariant.Body2}
        weight={FontWeight.Medium}
        style={styles.text}
      >{`App version: ${version}`}</TextView>
    </View>
  );
}

async function readVersion(): Promise<string> {
  const { fetchAppVersionName, fetchAppVersionNumber } = DeviceInfoManager;
  return `${await fetchAppVersionName()}-${await fetchAppVersionNumber()}`;
}

const styles = StyleSheet.create({
  line: { flex: 1, alignItems: 'center' },
  text: { color: tesselColors.gray[400], textAlign: 'center' },
});
