import type { ParamListBase, RouteProp } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import { canGoBack, goBack } from '@/navigation/navigationService';

/** Stands in for the screens that the app doesn't have yet. */
export function MissingScreen({ route }: { route: RouteProp<ParamListBase> }) {
  return (
    <View style={styles.page}>
      <TextView variant={TypographyVariant.Body1} style={styles.text}>
        {`There is no screen for the route "${route.name}" yet.`}
      </TextView>
      {canGoBack() && (
        <TesselButton value={{ title: 'Go back', buttonViewType: 'SOLID' }} onClick={goBack} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    justifyContent: 'center',
    gap: 24,
    padding: 24,
    backgroundColor: tesselPalette.color_gray_50,
  },
  text: { textAlign: 'center' },
});
