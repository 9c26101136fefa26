import { sameText } from '@/platform/text/sameText';

/** The permissions that the app knows, whatever the phone calls them. */
export const DevicePermissionType = sameText(
  'READ_PHONE_STATE',
  'READ_PHONE_NUMBERS',
  'SEND_SMS',
  'READ_CONTACTS',
  'CAMERA',
  'READ_MEDIA_IMAGES',
  'COARSE_LOCATION',
  'FINE_LOCATION',
  'BACKGROUND_LOCATION',
  'READ_EXTERNAL_STORAGE',
  'READ_WRITE_EXTERNAL_STORAGE',
);
export type DevicePermissionType = keyof typeof DevicePermissionType;
