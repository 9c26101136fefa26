import { staticImage } from '@/platform/assets/staticImage';
import { sameText } from '@/platform/text/sameText';
import { deepFreeze } from './deepFreeze';

/** Keys of the error texts of the UPI Lite auto-load amount editor. */
export const EditFormErrorMessageKey = {
  TriggerAmountExceedsThresholdMaxError: 'triggerAmountExceedsThresholdMaxError',
  TriggerAmountBelowMinError: 'triggerAmountBelowMinError',
  TriggerAndCombinedAmountExceedsMaxError: 'triggerAndCombinedAmountExceedsMaxError',
  LoadAmountExceedsMaxError: 'loadAmountExceedsMaxError',
  LoadAmountBelowMinError: 'loadAmountBelowMinError',
  LoadAndCombinedAmountExceedsMaxError: 'loadAndCombinedAmountExceedsMaxError',
} as const;

export type EditFormErrorMessageKey =
  (typeof EditFormErrorMessageKey)[keyof typeof EditFormErrorMessageKey];

/** The product variant, which decides the label and the logo. */
export const UPILiteVersion = sameText('UPI_LITE', 'ZENI_UPI_PLUS');

export type UPILiteVersion = keyof typeof UPILiteVersion;

export interface UPILiteUiDetails {
  readonly plusDisplayLabel: string;
  readonly plusLogoUrl: string;
  readonly upiLiteDisplayLabel: string;
  readonly upiLiteLogoUrl: string;
  /** The label and the logo of the current variant. */
  readonly displayLabel: string;
  readonly logoUrl: string;
  readonly liteFlashIcon: string;
  readonly tooltipTexts: {
    readonly chooseToPayLowBalance: string;
    /** Ends with a blank, because the limit is appended. */
    readonly chooseToPayAboveLimit: string;
  };
}

/** The settings of UPI Lite. Amounts are in rupees. */
export interface UPILiteConfig {
  readonly isFeatureEnabled: boolean;
  readonly liteVersion: UPILiteVersion;
  readonly uiDetails: UPILiteUiDetails;
  readonly perTransactionLimit: number;
  /** The highest balance, and also the highest sum of the trigger amount and the load amount. */
  readonly maxLoadAmount: number;
  readonly lowBalanceAmount: number;
  /** When one of these pages is fetched, the UPI Lite account detail is requested as well. */
  readonly pagesToRetrieveUPIAccountDetail: readonly string[];
  readonly images: { readonly homeLowBalance: string; readonly homeActivateLite: string };
  /** Can't be set remotely, because a map is lost when it is written as JSON. */
  readonly editFormErrors: ReadonlyMap<EditFormErrorMessageKey, string>;
  readonly editFormLoadMaxAmount: string;
  readonly editFormTriggerMaxAmount: string;
}

/**
 * The editor replaces a placeholder with the limit. If a text has no placeholder, the editor
 * appends the amount that is still possible.
 */
const editFormErrors: UPILiteConfig['editFormErrors'] = new Map([
  [
    EditFormErrorMessageKey.TriggerAmountExceedsThresholdMaxError,
    'Trigger Amount should be ${THRESHOLD_MAX_AMT} or less',
  ],
  [
    EditFormErrorMessageKey.TriggerAmountBelowMinError,
    'Trigger Amount cannot be less than ${THRESHOLD_MIN_AMT}',
  ],
  [
    EditFormErrorMessageKey.TriggerAndCombinedAmountExceedsMaxError,
    'Trigger Amount should be less than',
  ],
  [EditFormErrorMessageKey.LoadAndCombinedAmountExceedsMaxError, 'Load Amount should be less than'],
  [
    EditFormErrorMessageKey.LoadAmountExceedsMaxError,
    'Load Amount should be less than ${LOAD_MAX_AMT}',
  ],
  [
    EditFormErrorMessageKey.LoadAmountBelowMinError,
    'Load Amount should be ${LOAD_MIN_AMT} or more',
  ],
]);

export const DEFAULT_UPI_LITE_CONFIG: UPILiteConfig = deepFreeze({
  isFeatureEnabled: true,
  liteVersion: UPILiteVersion.ZENI_UPI_PLUS,
  uiDetails: {
    plusDisplayLabel: 'zeniUPI Plus',
    plusLogoUrl: staticImage('upi_lite/zeni_upi_plus_icon.png'),
    upiLiteDisplayLabel: 'UPI Lite',
    upiLiteLogoUrl: staticImage('upi_lite/upi_lite_forward_icon_v2.png'),
    displayLabel: 'zeniUPI Plus',
    logoUrl: staticImage('upi_lite/upi_lite_forward_icon.png'),
    liteFlashIcon: staticImage('upi_lite/upi_lite_forward_icon_v2.png'),
    tooltipTexts: {
      chooseToPayLowBalance:
        'Unfortunately, you don’t have enough balance to pay for this transaction.',
      chooseToPayAboveLimit: 'Unfortunately, you cannot pay with UPI Lite for transactions above ',
    },
  },
  perTransactionLimit: 500,
  maxLoadAmount: 2000,
  lowBalanceAmount: 200,
  pagesToRetrieveUPIAccountDetail: [
    '/homepage',
    '/txn/amt/v3',
    '/txn/amt?source=%s',
    '/upi_lite/management',
    '/homepage?flowType=ONBOARDING',
  ],
  images: {
    homeLowBalance: staticImage('app/alert-square-black.png'),
    homeActivateLite: staticImage('homepage/UPI_ID_GRID/plus_icon_small.png'),
  },
  editFormErrors,
  editFormLoadMaxAmount: '1500',
  editFormTriggerMaxAmount: '1000',
});
