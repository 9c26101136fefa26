import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from './UiContextSlice';

/** Tells the user that what they have just tried doesn't work. */
export function sayFailed(message = 'Something went wrong, please try again'): void {
  dispatch(triggerSnack({ message, snackbarType: 'ERROR', duration: 2000 }));
}
