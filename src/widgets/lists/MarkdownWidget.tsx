import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import type { MarkdownWidgetData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';
import { textOf } from '@/platform/json';
import { MarkdownText } from './MarkdownText';

/** A long text, such as terms. It is drawn piece by piece as the user reads on. */
export function MarkdownWidget({ widgetData }: WidgetProps<MarkdownWidgetData>) {
  const text = textOf(widgetData.text);
  const pieces = splitMarkdown(text);
  const [shown, setShown] = useState({ text, count: 1 });
  // A new text starts with its first piece.
  const count = shown.text === text ? shown.count : 1;
  return (
    <FlatList
      data={pieces.slice(0, count)}
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item }) => <MarkdownText text={item} />}
      ListFooterComponent={
        count < pieces.length ? (
          <View style={styles.loader}>
            <LoadingComponent noNavBarChange />
          </View>
        ) : undefined
      }
      onEndReached={() => setShown({ text, count: Math.min(count + 1, pieces.length) })}
      onEndReachedThreshold={0.3}
      maxToRenderPerBatch={2}
      windowSize={2}
    />
  );
}

const PIECE_LINES = 60;

export function splitMarkdown(text: string, size = PIECE_LINES): string[] {
  const lines = text.split('\n');
  return Array.from({ length: Math.ceil(lines.length / size) }, (_, piece) =>
    lines.slice(piece * size, (piece + 1) * size).join('\n'),
  );
}

const styles = StyleSheet.create({ loader: { height: 108 } });
