/*
 * Builds one gallery entry that shows a grid of two rows and two columns. Three cards fill its
 * four cells, because the first one spans both rows.
 */
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { Action } from '@/network/wire/action';
import type { BentoCard, BentoGridData } from '@/network/wire/showcase';
import { staticImage } from '@/platform/assets/staticImage';
import { BentoGridWidget } from './BentoGridWidget';

const copy: Action = { type: 'CLIENT_COPY_TO_CLIPBOARD', params: { clipboardText: 'asha@upi' } };

function card(source: string, place: [row: number, column: number, rows: number]): BentoCard {
  // Rows and columns count from zero, so [1, 1, 1] is the lower right cell.
  const [statingRow, statingCol, rowSpan] = place;
  // The slash alone decides the type: "SUCCESS" has none and becomes a LottieValue, so a picture's
  // source must contain one.
  const type = source.includes('/') ? 'ImageValue' : 'LottieValue';
  return {
    cardSpan: { statingRow, statingCol, rowSpan, columnSpan: 1 },
    value: { type, source },
    action: copy,
  };
}

const grid = (name: string, record: BentoGridData): GalleryEntry => ({
  name,
  record,
  draw: () => <BentoGridWidget widgetData={record} />,
});

const picture = staticImage('transaction/check_verified.png');

export const gallery: GalleryEntry[] = [
  grid('Tiles', {
    noOfRows: 2,
    noOfColumns: 2,
    gutter: 8,
    style: { backgroundColor: '#EEF4FF' },
    cardsData: [
      card('BENTO_CARD_INIT', [0, 0, 2]),
      card(picture, [0, 1, 1]),
      card('SUCCESS', [1, 1, 1]),
    ],
  }),
];
