import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { tesselTypoGraphy } from '@/designsystem/tokens/tesselTypoGraphy';
import { requireAsset } from '@/platform/assets/requireAsset';

const banks = (['HDFC_BANK', 'SBI_BANK', 'AXIS_BANK', 'KOTAK_BANK', 'ICICI_BANK'] as const).map(
  (bank) => requireAsset(bank),
);
const accounts = Array.from({ length: 20 }, (_, index) => ({
  name: `Account ${index + 1}`,
  bank: banks[index % banks.length],
}));

/** The same sixty views as somebody would write them for this one page. */
export function PageByHand() {
  return accounts.map(({ name, bank }) => (
    <View key={name} style={styles.row}>
      <Image source={bank} style={styles.picture} />
      <Text style={styles.text}>
        <Text style={styles.name}>{name}</Text> ending 1234
      </Text>
      <Pressable
        role="button"
        hitSlop={4}
        onPress={() => undefined}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Text style={styles.label}>Pay</Text>
      </Pressable>
    </View>
  ));
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
  picture: { width: 40, height: 40 },
  text: { ...tesselTypoGraphy.body2.regular, flex: 1, color: tesselPalette.color_gray_800 },
  name: tesselTypoGraphy.body2.semibold,
  button: {
    paddingVertical: 8,
    paddingHorizontal: 13,
    borderRadius: 8,
    backgroundColor: tesselPalette.color_secondary_500,
  },
  pressed: { backgroundColor: tesselPalette.color_secondary_600 },
  label: { ...tesselTypoGraphy.body2.semibold, color: tesselPalette.white },
});
