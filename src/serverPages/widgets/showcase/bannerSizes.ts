import { number } from '@/designsystem/styles/styleReaders';
import type { CarouselImage } from '@/network/wire/carousel';
import type { BannerListViewType, BannerWidgetData } from '@/network/wire/showcase';
import { ownEntry } from '@/platform/json';
import { pictureShape, pictureSize } from '../pictureSizes';

interface Size {
  width?: number;
  height?: number;
}

interface Room {
  columnWidth: number;
  windowWidth: number;
}

const sizes: Record<BannerListViewType, (banner: CarouselImage, room: Room) => Size> = {
  // If the banner has a server style, the size may be in there.
  REGULAR: (banner, { windowWidth }) =>
    banner.style
      ? { width: banner.width, height: banner.height }
      : pictureSize(banner, windowWidth),
  FULL_SCREEN: (banner, { windowWidth }) => ({
    width: windowWidth,
    height: windowWidth / pictureShape(banner),
  }),
  GRID_LIST: (banner, { columnWidth }) => ({
    width: columnWidth,
    height: Math.floor(columnWidth / pictureShape(banner)),
  }),
};

export function bannerSize(viewType: string | undefined, banner: CarouselImage, room: Room): Size {
  const sizeOf = ownEntry(sizes, viewType ?? '') ?? sizes.REGULAR;
  return sizeOf(banner, room);
}

/** Without a number of columns, all banners are in one row. */
export function bannerColumnWidth(
  width: number,
  count: number,
  { numGridColumns, gap }: Pick<BannerWidgetData, 'numGridColumns' | 'gap'>,
): number {
  const given = number(numGridColumns) ?? 1;
  const columns = given > 1 ? given : Math.max(count, 1);
  return Math.max(Math.floor((width - (columns - 1) * (number(gap) ?? 0)) / columns), 0);
}
