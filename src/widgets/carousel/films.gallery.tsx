import { View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { CarouselItem, FilmItemValue } from '@/network/wire/carousel';
import { staticImage } from '@/platform/assets/staticImage';
import { STATIC_ASSET_ORIGIN } from '@/platform/settings/buildSettings';
import { VideoCarousel } from './VideoCarousel';

function films(name: string, ...values: (FilmItemValue | undefined)[]): GalleryEntry {
  const record: CarouselItem[] = values.map((value) => ({ value }));
  return {
    name,
    record,
    draw: () => (
      <View style={{ marginHorizontal: -28 }}>
        <VideoCarousel items={record} />
      </View>
    ),
  };
}

const film = (number: number, options?: FilmItemValue): FilmItemValue => ({
  videoSrc: `${STATIC_ASSET_ORIGIN}/films/${number}.mp4`,
  thumbnail: { source: staticImage(`banner_${number}.webp`) },
  aspectRatio: '1.78',
  ...options,
});

const title = (text: string): FilmItemValue => ({
  showShadow: true,
  overlayTitle: { text, style: { color: '#FFFFFF', fontSize: 20, lineHeight: 26 } },
});

export const gallery: GalleryEntry[] = [
  films('Films', film(1, title('Pay by scan')), film(2, title('Split a bill')), film(3)),
  films(
    'Films with a long title, of other shapes',
    film(1, {
      ...title('Pay anyone with a code that your camera reads, also from a photo in your gallery'),
      aspectRatio: 1,
      windowWidthPercentage: 0.9,
    }),
    film(2, { aspectRatio: 1.78 }),
  ),
  films('Films with fields missing', { thumbnail: film(1).thumbnail }, undefined, {
    videoSrc: film(2).videoSrc,
  }),
];
