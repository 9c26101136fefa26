import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import type { GalleryEntry } from './GalleryEntry';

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

/** Shows the record that a view is drawn from. A tap on the title hides the record. */
function ServerRecord({ record }: { record: unknown }) {
  const [isOpen, setOpen] = useState(true);
  return (
    <View style={styles.record}>
      <Pressable role="button" aria-expanded={isOpen} hitSlop={12} onPress={() => setOpen(!isOpen)}>
        <Text style={styles.recordTitle}>{isOpen ? '▾ Record' : '▸ Record'}</Text>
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
  page: { padding: 12, gap: 12 },
  card: { padding: 16, gap: 12, borderRadius: 16, backgroundColor: tesselPalette.white },
  name: { ...tesselTypoGraphy.caption.medium, color: tesselPalette.color_gray_500 },
  open: { minHeight: 44, justifyContent: 'center', alignSelf: 'flex-start' },
  openText: { ...tesselTypoGraphy.body2.semibold, color: tesselPalette.color_secondary_500 },
  failure: { ...tesselTypoGraphy.body2.regular, color: tesselPalette.color_error_600 },
  record: { padding: 8, gap: 4, borderRadius: 8, backgroundColor: tesselPalette.color_gray_50 },
  recordTitle: { ...tesselTypoGraphy.overline.medium, color: tesselPalette.color_gray_500 },
  json: {
    fontFamily: 'monospace',
    fontSize: 11,
    lineHeight: 16,
    color: tesselPalette.color_gray_700,
  },
});

const LINE_WIDTH = 44;

/** Formats JSON as a person would write it: a value that fits on one line isn't broken up. */
function readableJson(value: unknown, indent = ''): string {
  const line = JSON.stringify(value, null, 1)?.replace(/\n\s*/g, ' ') ?? 'undefined';
  if (indent.length + line.length <= LINE_WIDTH || typeof value !== 'object' || value === null) {
    return line;
  }
  const inner = `${indent}  `;
  const isList = Array.isArray(value);
  const rows = Object.entries(value)
    .filter(([, field]) => field !== undefined)
    .map(([key, field]) => {
      const name = isList ? '' : `${JSON.stringify(key)}: `;
      return `${inner}${name}${readableJson(field, inner)}`;
    });
  const [open, close] = isList ? '[]' : '{}';
  return `${open}\n${rows.join(',\n')}\n${indent}${close}`;
}
