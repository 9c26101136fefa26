import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { Action } from '@/network/wire/action';
import type { CarouselItem, CarouselItemValue, CarouselWidgetData } from '@/network/wire/carousel';
import { staticImage } from '@/platform/assets/staticImage';
import { carousel } from './carousels.gallery';
import { SwiperWidget } from './SwiperWidget';

const copy = (text: string): Action => ({
  type: 'CLIENT_COPY_TO_CLIPBOARD',
  params: { clipboardText: text, clipboardNudgeText: `${text} copied` },
});

const banner = (number: number, size = { width: 328, height: 164 }) => ({
  source: staticImage(`banner_${number}.webp`),
  alternateText: `Banner ${number}`,
  ...size,
});

const picture = (number: number, value?: CarouselItemValue): CarouselItem => ({
  value: { primaryImage: banner(number), ...value },
  action: copy(`Banner ${number}`),
});

const stack: CarouselWidgetData = {
  carouselBehaviour: 'STACK',
  containerStyle: { height: 220, marginLeft: 16, marginRight: 16 },
};

const parallax: CarouselWidgetData = {
  carouselBehaviour: 'GLIDE_DECK',
  autoPlay: true,
  autoPlayInterval: 5000,
  loop: true,
  stopAutoScrollOnInteraction: true,
};

const gauge: CarouselItem = {
  value: {
    viewType: 'PROGRESS_WIDGET',
    title: { text: 'Your score' },
    description: { text: 'Updated today' },
    progress: {
      asset: 'PROGRESS_BLUE',
      minValue: 300,
      maxValue: 900,
      currentValue: 750,
      minValueString: { text: '300' },
      maxValueString: { text: '900' },
      title: { text: '750', style: { fontSize: 32, lineHeight: 40 } },
    },
    submitButton: {
      button: {
        value: { title: 'Next', buttonViewType: 'SOLID' },
        action: { type: 'CLIENT_CAROUSEL_NEXT_ITEM' },
      },
    },
    tagValue: {
      text: 'Excellent',
      style: { backgroundColor: '#D1FADF', borderRadius: 8, paddingHorizontal: 8 },
      textStyle: { color: '#027A48' },
    },
    subText: { text: 'Free for you' },
  },
};

const long = 'A text that is so long that it takes more than the room there is on any phone';

export const gallery: GalleryEntry[] = [
  carousel('Stack', [picture(1), picture(2), picture(3)], stack),
  carousel('Stack of one', [picture(1)], stack),
  carousel(
    'Stack with texts',
    [
      picture(1, {
        componentTitle: { text: 'Offer' },
        bannerImage: banner(4, { width: 48, height: 48 }),
      }),
      picture(2, { componentTitle: { text: long } }),
      { value: { componentTitle: { text: 'Without a picture' } } },
    ],
    stack,
  ),
  carousel('Stack without a style', [picture(1), picture(2)], { carouselBehaviour: 'STACK' }),
  carousel('Parallax', [picture(1), picture(2), picture(3)], parallax),
  carousel('Parallax with a gauge', [gauge, picture(1), gauge], parallax),
  carousel(
    'Gauge with long texts',
    [
      {
        value: {
          ...gauge.value,
          title: { text: long },
          description: { text: long },
          tagValue: { ...gauge.value?.tagValue, text: long },
          subText: { text: long },
        },
      },
    ],
    { carouselBehaviour: 'GLIDE_DECK' },
  ),
  carousel(
    'Gauge card with fields missing',
    [{ value: { viewType: 'PROGRESS_WIDGET', title: { text: 'Your score' } } }],
    { carouselBehaviour: 'GLIDE_DECK' },
  ),
  { name: 'Swiper', draw: () => <SwiperWidget widgetData={{}} /> },
];
