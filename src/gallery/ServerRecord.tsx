import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { tesselTypoGraphy } from '@/designsystem/tokens/tesselTypoGraphy';
import { readableJson } from './readableJson';

/** The record that a view is drawn from; a tap on its title folds it away. */
export function ServerRecord({ record }: { record: unknown }) {
  const [isOpen, setOpen] = useState(true);
  return (
    <View style={styles.box}>
      <Pressable role="button" aria-expanded={isOpen} hitSlop={12} onPress={() => setOpen(!isOpen)}>
        <Text style={styles.title}>{isOpen ? '▾ Record' : '▸ Record'}</Text>
      </Pressable>
      {isOpen && (
        <Text selectable style={styles.json}>
          {readableJson(record)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: 8, gap: 4, borderRadius: 8, backgroundColor: tesselPalette.color_gray_50 },
  title: { ...tesselTypoGraphy.overline.medium, color: tesselPalette.color_gray_500 },
  json: {
    fontFamily: 'monospace',
    fontSize: 11,
    lineHeight: 16,
    color: tesselPalette.color_gray_700,
  },
});
