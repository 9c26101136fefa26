/*
 * Builds the error card for an invalid code, with one solid button that gets `close` and the title
 * chosen by the caller.
 */
import {
  ErrorScreenTypes,
  getErrorScreenData,
} from '@/serverPages/actions/errorScreens/getErrorScreenData';
import { closingButton } from '@/serverPages/actions/errorScreens/settingsCard';

export const invalidCodeCard = (close: () => void, title: 'Try again' | 'Retry') =>
  getErrorScreenData(
    ErrorScreenTypes.INVALID_QR,
    false,
    closingButton(close, { title, buttonTextWeight: 'semibold', buttonViewType: 'SOLID' }),
  );
