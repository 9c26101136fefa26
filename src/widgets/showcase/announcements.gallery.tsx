import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { ProductAnnouncementData, TimerValue } from '@/network/wire/showcase';
import { staticImage } from '@/platform/assets/staticImage';
import { now } from '@/platform/chance';
import { AppVersion } from './AppVersion';
import { ProductAnnouncementWidget } from './ProductAnnouncementWidget';

type Announcement = NonNullable<NonNullable<ProductAnnouncementData['announcement']>['value']>;

function announcement(name: string, value: Announcement): GalleryEntry {
  const record: ProductAnnouncementData = { announcement: { value } };
  return {
    name,
    record,
    draw: () => (
      <ProductAnnouncementWidget widgetData={record} dataId={name} lastUpdatedAt={now()} />
    ),
  };
}

const imageValue = {
  source: staticImage('banner_2.webp'),
  width: 328,
  height: 164,
  alternateText: 'A gift',
};

const HOUR = 3_600_000;
const left = (timeRemaining?: number): TimerValue => ({
  endTime: 1,
  timeRemaining,
  textSize: 14,
  textColor: '#FFFFFF',
  bgColor: '#D92D20',
});

export const gallery: GalleryEntry[] = [
  announcement('Announcement that ends soon', {
    imageValue,
    title: 'Sale',
    timerValue: left(HOUR / 2),
  }),
  announcement('Announcement of some days', {
    imageValue,
    title: 'Pay three bills this week and get the cheapest one back, up to ₹500',
    timerValue: { ...left(50 * HOUR), textSize: 24 },
  }),
  announcement('Announcement without a known time', { imageValue, timerValue: left() }),
  announcement('Announcement without a picture', { title: 'Sale', timerValue: left(5 * HOUR) }),
  announcement('Announcement without an end', { imageValue, title: 'New here' }),
  { name: 'Version of the app', draw: () => <AppVersion /> },
];
