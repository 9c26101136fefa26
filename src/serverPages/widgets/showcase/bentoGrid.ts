import { number } from '@/designsystem/styles/styleReaders';
import type { BentoCard, BentoGridData } from '@/network/wire/showcase';

interface Size {
  width: number;
  height: number;
}

export interface BentoGrid extends Size {
  /** Returns the place of a card, cut at the edge of the grid. Undefined if it begins outside. */
  place: (span: BentoCard['cardSpan']) => (Size & { left: number; top: number }) | undefined;
}

/** The width of the grid divided by its height. */
const ASPECT_RATIO = 1.36;

/** Computes the places of the cards on a grid that is about as wide as `room`. */
export function bentoGrid(
  { noOfRows, noOfColumns, gutter }: BentoGridData,
  room: number,
): BentoGrid {
  const gap = number(gutter) ?? 0;
  const columns = track(Math.floor(room), number(noOfColumns) ?? 0, gap);
  const rows = track(Math.floor(room) / ASPECT_RATIO, number(noOfRows) ?? 0, gap);
  return {
    width: columns.size,
    height: rows.size,
    place: (span) => {
      const across = columns.stretch(number(span?.statingCol) ?? 0, number(span?.columnSpan) ?? 1);
      const down = rows.stretch(number(span?.statingRow) ?? 0, number(span?.rowSpan) ?? 1);
      return (
        across &&
        down && { left: across.start, top: down.start, width: across.size, height: down.size }
      );
    },
  };
}

/** The columns or the rows of the grid, which all have the same size. */
function track(room: number, count: number, gap: number) {
  const cell = Math.floor((room - gap * (count - 1)) / count);
  const sizeOf = (cells: number) => cells * cell + (cells - 1) * gap;
  return {
    size: count > 0 ? sizeOf(count) : 0,
    stretch: (first: number, span: number) => {
      const cells = Math.min(span, count - first);
      return first >= 0 && cells > 0
        ? { start: first * (cell + gap), size: sizeOf(cells) }
        : undefined;
    },
  };
}
