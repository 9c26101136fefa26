import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { tesselTypoGraphy } from '@/designsystem/tokens/tesselTypoGraphy';
import { PageByHand } from './PageByHand';
import { PageOfRecords } from './PageOfRecords';

const pages = { 'From records': PageOfRecords, 'By hand': PageByHand, Empty: () => null };
type PageName = keyof typeof pages;

/** Puts one page in the other's place. `npm run bench:views` presses the buttons and measures. */
export function ViewsBenchmark() {
  const [shown, setShown] = useState<PageName>('Empty');
  const Page = pages[shown];
  return (
    <View>
      <View style={styles.buttons}>
        {(Object.keys(pages) as PageName[]).map((name) => (
          <Pressable key={name} role="button" style={styles.button} onPress={() => setShown(name)}>
            <Text style={styles.label}>{name}</Text>
          </Pressable>
        ))}
      </View>
      <Page />
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 20 },
  button: { minHeight: 44, justifyContent: 'center' },
  label: { ...tesselTypoGraphy.body2.semibold, color: tesselPalette.color_secondary_500 },
});
