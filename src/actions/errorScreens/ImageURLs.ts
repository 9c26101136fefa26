import { staticImage } from '@/platform/constants/staticImage';
import { sameText } from '@/platform/text/sameText';

/** The pictures of the error screens. */
export const ImageConstants = sameText(
  'DEVICE_BINDING_ERROR',
  'NO_INTERNET_CONNECTION',
  'BINDING_THRESHOLD_REACHED',
  'LOW_CONNECTIVITY',
  'MOBILE_DATA_ERROR',
  'TXN_PENDING',
  'SYNC_PROGRESS',
);
export type ImageConstants = keyof typeof ImageConstants;

const illustrations = 'device_binding/errors/Device_Binding_Illustrations';

/** The app brings its own copy of all but the last. */
export const ImageURLs: Readonly<Record<ImageConstants, string>> = {
  DEVICE_BINDING_ERROR: staticImage(`${illustrations}/unable_to_send_sms.png`),
  NO_INTERNET_CONNECTION: staticImage(`${illustrations}/unable_to_send_sms.png`),
  BINDING_THRESHOLD_REACHED: staticImage('device_binding/errors/threshold_exceeded.png'),
  LOW_CONNECTIVITY: staticImage(`${illustrations}/internet_is_not_avalable.png`),
  MOBILE_DATA_ERROR: staticImage(`${illustrations}/device_binding_failed.png`),
  TXN_PENDING: staticImage('transaction/status/pending_txn.png'),
  SYNC_PROGRESS: staticImage('transaction/docSearchIcon.png'),
};
