import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from './UiContextSlice';

/** Shows the user a message that what they have just tried has failed. */
export function sayFailed(message = 'Something went wrong, please try again'): void {
  dispatch(triggerSnack({ message, snackbarType: 'ERROR', duration: 2000 }));
}
