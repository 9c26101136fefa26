import type { ToastPosition } from '@/designsystem/feedback/ToastPosition';
import type { ToastType } from '@/designsystem/feedback/ToastType';
import type { TextAlign } from '@/designsystem/text/TextAlign';

/** The one message box at the foot of the screen. */
export interface SnackbarData {
  message?: string;
  /** Milliseconds; 0 or none: it stays until it is dismissed. */
  duration?: number;
  /** `INFO` when absent. */
  snackbarType?: ToastType;
  /** Address of a small picture before the text. */
  image?: string;
  showDismiss?: boolean;
  toastPosition?: ToastPosition;
  /** Distance from the bottom of a floating box. */
  floatOffset?: number;
  /** Counts the remaining seconds down after the message. */
  showRemainingTime?: boolean;
  dismissWithoutAnimate?: boolean;
  textAlign?: TextAlign;
}
