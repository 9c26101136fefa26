import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { tesselTypoGraphy } from '@/designsystem/tokens/tesselTypoGraphy';
import type { GalleryEntry } from './GalleryEntry';
import { ServerRecord } from './ServerRecord';

interface Props {
  entries: readonly GalleryEntry[];
  onOpen: (entryName: string) => void;
}

export function GroupPage({ entries, onOpen }: Props) {
  return (
    <ScrollView style={StyleSheet.absoluteFill} contentContainerStyle={styles.page}>
      {entries.map((entry) => (
        <View key={entry.name} style={styles.card}>
          <Text style={styles.name}>{entry.name}</Text>
          {entry.ownScreen ? (
            <Pressable role="button" style={styles.open} onPress={() => onOpen(entry.name)}>
              <Text style={styles.openText}>Open</Text>
            </Pressable>
          ) : (
            <ErrorBoundary fallback={<Text style={styles.failure}>This view failed.</Text>}>
              {entry.draw()}
            </ErrorBoundary>
          )}
          {entry.record !== undefined && <ServerRecord record={entry.record} />}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { padding: 12, gap: 12 },
  card: { padding: 16, gap: 12, borderRadius: 16, backgroundColor: tesselPalette.white },
  name: { ...tesselTypoGraphy.caption.medium, color: tesselPalette.color_gray_500 },
  open: { minHeight: 44, justifyContent: 'center', alignSelf: 'flex-start' },
  openText: { ...tesselTypoGraphy.body2.semibold, color: tesselPalette.color_secondary_500 },
  failure: { ...tesselTypoGraphy.body2.regular, color: tesselPalette.color_error_600 },
});
