import type { CarouselImage } from '@/network/wire/carousel';
import { bannerColumnWidth, bannerSize } from './bannerSizes';

test.each([
  { width: 328, count: 4, grid: { numGridColumns: 2, gap: 8 }, column: 160 },
  { width: 340, count: 3, grid: { gap: 10 }, column: 106 },
  { width: 328, count: 2, grid: { numGridColumns: 1 }, column: 164 },
  { width: 0, count: 3, grid: { gap: 10 }, column: 0 },
])(
  '$count banners in a width of $width have columns of $column',
  ({ width, count, grid, column }) => {
    expect(bannerColumnWidth(width, count, grid)).toBe(column);
  },
);

const wide: CarouselImage = { width: 1000, height: 500 };

test.each<[string | undefined, CarouselImage, object]>([
  ['FULL_SCREEN', wide, { width: 360, height: 180 }],
  ['FULL_SCREEN', { ...wide, aspectRatio: '1.5' }, { width: 360, height: 240 }],
  ['FULL_SCREEN', { ...wide, aspectRatio: 0 }, { width: 360, height: 180 }],
  ['FULL_SCREEN', { ...wide, aspectRatio: 'wide' }, { width: 360, height: 180 }],
  ['GRID_LIST', { aspectRatio: 3 }, { width: 160, height: 53 }],
  ['REGULAR', { width: 100, height: 20 }, { width: 100, height: 20 }],
  ['REGULAR', { style: { width: 100 } }, {}],
  ['NEW_KIND', wide, { width: 360, height: 180 }],
  [undefined, { aspectRatio: 2 }, { width: 360, height: 180 }],
])('in a list of the type %s, a banner with %j gets the size %j', (viewType, banner, size) => {
  expect(bannerSize(viewType, banner, { columnWidth: 160, windowWidth: 360 })).toEqual(size);
});
