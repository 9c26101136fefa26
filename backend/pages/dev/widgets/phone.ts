/*
 * Supplies sample data for widgets whose behaviour depends on the phone. Two exported builders
 * make the usual data for a permission list and for a sale, and the `phone` list at the end wraps
 * them in entries. The callback of an entry returns an object from sample name to widget data, and
 * the variants replace single fields of the usual data. The running sales read the clock inside
 * their callbacks, so their end is counted from the moment when the callback runs, not from when
 * the module loads.
 */
import type { Action } from '@/network/wire/action';
import type { PermissionCard } from '@/network/wire/card';
import type { PermissionsListData, ProductAnnouncementData } from '@/network/wire/showcase';
import { navigate } from '../../../builders/action.ts';
import { banner } from '../../../builders/banners.ts';
import { entry, longText, longTitle, wide, type WidgetEntry } from '../../../builders/samples.ts';
import { button, picture, richText } from '../../../builders/widgets.ts';
import { SIM_PAGE } from '../../onboarding.ts';

/** A widget that asks for two permissions, and then runs `next`. */
export function permissionList(origin: string, next?: Action): PermissionsListData {
  // Both cards differ only in permission, title and icon, and both are mandatory. The `as const`
  // keeps 'row' a literal type, as it would otherwise widen to string inside this helper.
  const permission = (permissionType: string, title: string, icon: string) => ({
    value: {
      type: 'PermissionCard',
      viewType: 'PERMISSION_CARD',
      permissionType,
      mandatory: true,
      icon: picture(origin, icon, { width: 24, height: 24 }),
      title: { value: richText(title) },
      tagValue: { text: 'Needed' },
      style: { flexDirection: 'row' as const },
    },
  });
  // Without `next`, the button is still there, but is built with no action.
  return {
    renderableComponents: [
      permission('SEND_SMS', 'Send SMS', 'profile/upi_options/my_queries.png'),
      permission('READ_PHONE_STATE', 'Phone state', 'onboarding/SimSelectionPage/simcard.webp'),
    ],
    submitButton: button('Allow', next),
  };
}

/** A sale that ends at `endTime`, which is `timeRemaining` milliseconds away. */
export const announcement = (
  origin: string,
  endTime: number,
  timeRemaining: number,
): ProductAnnouncementData => ({
  announcement: {
    value: {
      imageValue: banner(origin, 1, { alternateText: 'Sale' }),
      title: 'Sale',
      timerValue: {
        endTime,
        timeRemaining,
        textSize: 14,
        textColor: '#FFFFFF',
        bgColor: '#D92D20',
      },
    },
  },
});

const open = navigate('/demo/two');
/**
 * Has no icon, tag or style, so it serves as it is for the sample with missing fields. The long
 * sample spreads it into a new object and then replaces the title, which leaves this shared
 * constant unchanged.
 */
const camera: PermissionCard = {
  type: 'PermissionCard',
  viewType: 'PERMISSION_CARD',
  permissionType: 'CAMERA',
  mandatory: true,
  title: { value: richText('Camera') },
};

/**
 * These are milliseconds: an hour is 3,600,000 and the short sale lasts 20 seconds. `Date.UTC`
 * counts months from zero, so its 0 means January.
 */
const HOUR = 60 * 60_000;
const SALE = 20_000;
const LAST_SALE = Date.UTC(2026, 0, 1);

/** Widgets that depend on the phone: on its permissions, clock, app version and window. */
export const phone: readonly WidgetEntry[] = [
  entry('PERMISSIONS_WIDGET', 'Permissions', ({ origin }) => ({
    'As usual': permissionList(origin, navigate(SIM_PAGE)),
    // These samples ask for the camera, because a list with nothing left to ask for runs its next
    // action by itself.
    'Long texts': {
      renderableComponents: [
        {
          value: {
            ...camera,
            title: { value: richText(longTitle) },
            description: { value: richText(longText) },
            tagValue: { text: 'Needed for payments' },
          },
        },
      ],
      submitButton: button(longTitle, open),
    },
    'Fields missing': { renderableComponents: [{ value: camera }] },
  })),
  entry(
    'PRODUCT_ANNOUNCEMENT',
    'Announcement',
    ({ origin }) => ({ 'As usual': announcement(origin, Date.now() + SALE, SALE) }),
    { isLong: true },
  ),
  entry(
    'PRODUCT_ANNOUNCEMENT',
    'Ended sale',
    // This is a sale that the server has forgotten to remove.
    ({ origin }) => ({ 'As usual': announcement(origin, LAST_SALE, -1000) }),
    { isLong: true },
  ),
  entry('PRODUCT_ANNOUNCEMENT', 'Other announcements', ({ origin }) => {
    // The type lets `announcement` be absent, but the builder sets it, hence the `!`. The same 50
    // hours go into both the end and the remaining time, so the two agree.
    const { value } = announcement(origin, Date.now() + 50 * HOUR, 50 * HOUR).announcement!;
    // The merge is shallow. A key given as undefined removes the usual value, while a key left out
    // keeps it. A new `timerValue` replaces the old one whole, so samples that change one timer
    // field spread the old timer first.
    const withValue = (
      changes: NonNullable<ProductAnnouncementData['announcement']>['value'],
    ): ProductAnnouncementData => ({ announcement: { value: { ...value, ...changes } } });
    return {
      'As usual': withValue({ timerValue: { ...value?.timerValue, textSize: 24 } }),
      'Long texts': withValue({ title: longText }),
      'Without a picture': withValue({ imageValue: undefined }),
      'Without an end': withValue({ timerValue: undefined }),
      'Without a known time': withValue({
        timerValue: { ...value?.timerValue, timeRemaining: undefined },
      }),
    };
  }),
  entry('APP_VERSION_WIDGET', 'App version', () => ({ 'As usual': {} })),
  entry('VIEW_SIMILAR_SWIPE', 'Swiper', () => ({ 'As usual': {} }), { layoutParams: wide }),
];
