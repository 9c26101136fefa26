import type { ToastPosition } from '@/designsystem/feedback/ToastPosition';
import type { ToastType } from '@/designsystem/feedback/ToastType';
import type { Action } from './Action';
import type { IntentPayData } from './IntentCloseData';
import type { PageResponse } from './PageResponse';
import type { Widget } from './Widget';

interface IntentCloseNudge {
  closeIntentData?: IntentPayData;
  /** Milliseconds. */
  pageTimeout?: number;
  pageResponse?: PageResponse;
}

/** What a page does by itself when it arrives, by kind. */
export interface PageNudges {
  TOAST?: {
    toastMessage?: string;
    toastImage?: string;
    toastType?: ToastType;
    toastPosition?: ToastPosition;
    floatOffset?: number;
  };
  AUDIO?: { resource?: string };
  /** Shown in a sheet; `action` runs when it closes. */
  BOTTOMSHEET?: { pageResponse?: PageResponse; canDismissBottomSheet?: boolean; action?: Action };
  INTENTCLOSE?: IntentCloseNudge;
  INTENT_CLOSE_NUDGE?: IntentCloseNudge;
  INAPPREVIEW?: { action?: Action };
  /** Drawn over the whole page, once for each id. */
  OVERLAY?: { nudgeId?: string; widget?: Widget };
}
