import { number } from '@/designsystem/styles/styleReaders';
import type { BentoCard, BentoGridData } from '@/network/wire/showcase';

interface Size {
  width: number;
  height: number;
}

export interface BentoGrid extends Size {
  /** Where a card lies. It ends with the grid, and one that begins outside has no place. */
  place: (span: BentoCard['cardSpan']) => (Size & { left: number; top: number }) | undefined;
}

/** The grid is so much wider than high. */
const SHAPE = 1.36;

/** The places of all cards on a grid that is about as wide as `room`. */
export function bentoGrid(
  { noOfRows, noOfColumns, gutter }: BentoGridData,
  room: number,
): BentoGrid {
  const gap = number(gutter) ?? 0;
  const columns = track(Math.floor(room), number(noOfColumns) ?? 0, gap);
  const rows = track(Math.floor(room) / SHAPE, number(noOfRows) ?? 0, gap);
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

/** Equal cells in one direction. */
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
