import { StyleSheet, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { Action } from '@/network/wire/action';
import type { CarouselItem, CarouselItemValue, CarouselWidgetData } from '@/network/wire/carousel';
import type { ImageValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { CarouselWidget } from './CarouselWidget';

export function carousel(
  name: string,
  renderableComponents: CarouselItem[],
  kind: Omit<CarouselWidgetData, 'renderableComponents'>,
): GalleryEntry {
  const record: CarouselWidgetData = { ...kind, renderableComponents };
  const draw = () => (
    <View style={styles.wide}>
      <CarouselWidget widgetData={record} dataId={name} />
    </View>
  );
  return { name, record, draw };
}

/** Carousels are as wide as the window, and the gallery's cards aren't. */
const styles = StyleSheet.create({ wide: { marginHorizontal: -28 } });

const copy: Action = {
  type: 'CLIENT_COPY_TO_CLIPBOARD',
  params: { clipboardText: 'ASHA50', clipboardNudgeText: 'Offer code copied' },
};

const banner = (number: number, width: number, height: number): ImageValue => ({
  source: staticImage(`banner_${number}.webp`),
  width,
  height,
});

const items = (
  pictures: readonly ImageValue[],
  value?: (place: number) => CarouselItemValue,
): CarouselItem[] =>
  pictures.map((primaryImage, place) => ({
    value: { primaryImage, ...value?.(place) },
    action: copy,
  }));

const wide = [1, 2, 3].map((number) => banner(number, 328, 164));
const square = [4, 5, 6].map((number) => banner(number, 216, 216));
const narrow = [7, 8, 9].map((number) => banner(number, 140, 200));

const share: Action = {
  type: 'CLIENT_SHARE',
  params: { dataAction: { shareContext: { image: wide[1], text: { text: 'Look' } } } },
};

export const gallery: GalleryEntry[] = [
  carousel(
    'Plain, steps by itself, with a banner above',
    items(square, (place) => ({
      componentTitle: { text: `Offer ${place + 1}` },
      bannerImage: banner(place + 1, 328, 80),
    })),
    { carouselScrollType: 'AUTO' },
  ),
  carousel(
    'Plain, with a long title, one to share and one without an action',
    [
      ...items(square.slice(0, 1), () => ({
        componentTitle: { text: 'Pay your electricity bill before Sunday and get 10 % back' },
      })),
      { value: { primaryImage: square[1] }, action: share },
      { value: { primaryImage: square[2] } },
      { value: { componentTitle: { text: 'A title alone' } }, action: copy },
      {},
    ],
    {},
  ),
  carousel('Deck', items(square), { carouselBehaviour: 'ANIMATED_GLIDE_DECK' }),
  carousel('Left-aligned', items(wide), { carouselScrollType: 'SNAP' }),
  carousel('Several that step by themselves', items(narrow), {
    carouselBehaviour: 'MULTIPLE',
    carouselScrollType: 'AUTO',
    gap: 16,
  }),
  carousel('Several in a strip', items(narrow), {
    carouselBehaviour: 'MULTIPLE',
    gap: 16,
    containerStyle: { marginLeft: 16, marginRight: 16 },
  }),
  carousel('Banners', items(wide), {
    carouselBehaviour: 'MULTI_BANNER',
    carouselScrollType: 'AUTO',
    infiniteScrollable: true,
    timer: 4000,
  }),
  carousel('A single banner', items(wide.slice(0, 1)), {
    carouselBehaviour: 'MULTI_BANNER',
    carouselScrollType: 'AUTO',
    infiniteScrollable: true,
  }),
];
