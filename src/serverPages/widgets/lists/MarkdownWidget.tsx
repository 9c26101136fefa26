/*
 * Cuts a Markdown text into pieces of 60 lines and passes them to `GrowingList`, which draws each
 * one as a separate `MarkdownText`.
 */
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import type { MarkdownWidgetData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';
import { textOf } from '@/platform/json';
import { GrowingList } from '@/serverPages/pages/list/GrowingList';
import { MarkdownText } from './MarkdownText';

/** A long text, such as terms and conditions. It is drawn piece by piece while the user scrolls. */
export function MarkdownWidget({ widgetData }: WidgetProps<MarkdownWidgetData>) {
  const pieces = splitMarkdown(textOf(widgetData.text));
  return (
    <GrowingList
      items={pieces}
      draw={drawPiece}
      first={1}
      step={1}
      threshold={0.3}
      loader={loader}
    />
  );
}

const drawPiece = (text: string) => <MarkdownText text={text} />;
const loader = <LoadingComponent noNavBarChange />;

const PIECE_LINES = 60;

/**
 * With the default size, 130 lines become pieces of 60, 60 and 10. An empty text still gives one
 * empty piece, because splitting it yields one empty line.
 */
export function splitMarkdown(text: string, size = PIECE_LINES): string[] {
  const lines = text.split('\n');
  return Array.from({ length: Math.ceil(lines.length / size) }, (_, piece) =>
    lines.slice(piece * size, (piece + 1) * size).join('\n'),
  );
}
