/*
 * Supplies sample records for the banner and video widgets and exports them as one list of gallery
 * entries. Each entry keeps its record next to a draw function that renders the view from that
 * same record. The banner samples sit in an object keyed by entry name, so a key serves as the
 * label and as the data id given to the view.
 */
import type { ComponentType } from 'react';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { CarouselImage } from '@/network/wire/carousel';
import type { BannerWidgetData, VideoCardData } from '@/network/wire/showcase';
import type { RenderableComponent } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { staticImage } from '@/platform/assets/staticImage';
import { BannerWidget } from './BannerWidget';
import { VideoWidget } from './VideoWidget';

/**
 * Data ties the view to its record, so a sample of the wrong shape doesn't compile.
 */
function widget<Data>(
  View: ComponentType<WidgetProps<Data>>,
  name: string,
  record: Data,
): GalleryEntry {
  return { name, record, draw: () => <View widgetData={record} dataId={name} /> };
}

const banner = (
  number: number,
  width: number,
  height: number,
): RenderableComponent<CarouselImage> => {
  // The number picks both file and text: 10 gives `banner_10.webp` and "Offer 10". The picture and
  // its share action use the same source and size.
  const source = staticImage(`banner_${number}.webp`);
  return {
    value: { source, width, height, alternateText: `Offer ${number}` },
    action: {
      type: 'CLIENT_SHARE_IMAGE',
      params: { dataAction: { shareContext: { image: { source, width, height } } } },
    },
  };
};

/**
 * Both grids reuse these three banners, which don't divide evenly into two columns.
 */
const squares = [4, 5, 6].map((number) => banner(number, 216, 216));

const banners: Record<string, BannerWidgetData> = {
  'One banner': { renderableComponents: [banner(10, 240, 53)] },
  'Banners in their own size': {
    gap: 8,
    renderableComponents: [banner(7, 70, 100), banner(8, 70, 100)],
  },
  'A grid': {
    bannerListViewType: 'GRID_LIST',
    numGridColumns: 2,
    gap: 8,
    renderableComponents: squares,
  },
  'A grid of one row': {
    bannerListViewType: 'GRID_LIST',
    gap: 10,
    containerStyle: { paddingTop: 10 },
    renderableComponents: squares,
  },
  'Banners with fields missing': {
    bannerListViewType: 'GRID_LIST',
    renderableComponents: [{}, { value: { source: staticImage('banner_1.webp') } }],
  },
};

const videos: VideoCardData = {
  renderableComponents: [{ value: { video: { videoId: 'A1' } } }, {}],
};

export const gallery: GalleryEntry[] = [
  ...Object.entries(banners).map(([name, record]) => widget(BannerWidget, name, record)),
  widget(VideoWidget, 'A video of the film service', videos),
];
