import { useSelector } from 'react-redux';
import { selectSnackbar } from '@/platform/ui/UiContextSlice';
import { Snackbar } from './Snackbar';

/** Shows the message that the app last raised. */
export function SnackbarWrapper() {
  const snackbar = useSelector(selectSnackbar);
  // A message with another duration gets a box, and with it a time, of its own.
  return snackbar ? <Snackbar key={snackbar.duration} {...snackbar} /> : null;
}
