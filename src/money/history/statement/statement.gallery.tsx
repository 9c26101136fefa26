/*
 * Offers sample calendars to the gallery, each drawn by the real component from the record that is
 * listed with it.
 */
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { DateRangeData } from '@/network/wire/widget';
import { TesselCalendar } from './TesselCalendar';

const calendar = (name: string, record: DateRangeData): GalleryEntry => ({
  name,
  record,
  draw: () => <TesselCalendar widgetData={record} />,
});

/**
 * The first sample spans 444 months, from January 1990 to December 2026, which is below the limit
 * of 1,200. The second has no current day and no buttons.
 */
export const gallery: GalleryEntry[] = [
  calendar('Calendar of many years', {
    minValue: '1990-01-15',
    maxValue: '2026-12-24',
    currentDate: '2026-12-21',
    buttonList: [
      { value: { title: 'Download', buttonViewType: 'SOLID' } },
      { value: { title: 'Send the statement to my e-mail address', buttonViewType: 'OUTLINE' } },
    ],
  }),
  calendar('Calendar of a few days', { minValue: '2026-12-20', maxValue: '2026-12-24' }),
];
