import { sameText } from '@/platform/text/sameText';
import { deepFreeze } from './deepFreeze';

/** Artwork of the scanner window. */
export const DynamicQRScannerThemes = sameText(
  'CHRISTMAS',
  'VALENTINE',
  'REPUBLIC_DAY',
  'HALF_QR_WINDOW',
);

export type DynamicQRScannerThemes = keyof typeof DynamicQRScannerThemes;

export const DEFAULT_QR_SCANNER_BG = DynamicQRScannerThemes.HALF_QR_WINDOW;

/** Android: the scanner opens when the user raises the phone. Native code gets the thresholds. */
export interface GravitySensorConfig {
  readonly isEnabled: boolean;
  /** Whether the device's make and model must be on the allow list. */
  readonly shouldCheckAllowList: boolean;
  readonly xAxisThreshold: number;
  readonly yAxisThreshold: number;
  readonly subsequentYAxisThreshold: number;
  readonly zAxisThreshold: number;
  readonly minimumUpdateDifference: number;
  readonly subsequentDelta: number;
  readonly throttleInMillis: number;
}

export const DefaultGravitySensorConfig: GravitySensorConfig = Object.freeze({
  isEnabled: false,
  shouldCheckAllowList: true,
  xAxisThreshold: 10,
  yAxisThreshold: 6,
  subsequentYAxisThreshold: 7,
  zAxisThreshold: 10,
  minimumUpdateDifference: 0.5,
  subsequentDelta: 1,
  throttleInMillis: 0,
});

/**
 * Names the payment app that a merchant's VPA belongs to. The rule applies if the part before the
 * at sign, in lower case, starts with one of the prefixes. The empty prefix matches every VPA.
 */
interface MerchantAppRule {
  readonly startsWith: readonly string[];
  readonly merchantName: string;
}

/** Rules by PSP handle, the part of a VPA after the at sign. The first rule that applies counts. */
export type MerchantVpaToTpapMapping = Readonly<Record<string, readonly MerchantAppRule[]>>;

const phonePe = [{ startsWith: ['q', 'eqr'], merchantName: 'PhonePe' }];
const paytm = [{ startsWith: ['paytmqr', 'paytm-', 'paytm.'], merchantName: 'Paytm' }];
const gpay = [{ startsWith: [''], merchantName: 'Gpay' }];
const bharatPe = [{ startsWith: [''], merchantName: 'BharatPe' }];

export const MERCHANT_VPA_TO_TPAP_MAPPING: MerchantVpaToTpapMapping = deepFreeze({
  ybl: phonePe,
  axl: phonePe,
  paytm,
  ptys: paytm,
  pty: paytm,
  ptybl: paytm,
  okbizaxis: gpay,
  okbizicici: gpay,
  fbpe: bharatPe,
  yesbankltd: bharatPe,
  indus: [
    { startsWith: ['bharatpe.'], merchantName: 'BharatPe' },
    { startsWith: ['bajajpay.'], merchantName: 'BajajPay' },
  ],
  hdfcbank: [{ startsWith: ['vyapar'], merchantName: 'HDFC vyapar' }],
  icici: [
    { startsWith: ['bharatpe.'], merchantName: 'BharatPe' },
    { startsWith: ['pinelabs.stq'], merchantName: 'PineLabs' },
  ],
  axisbank: [{ startsWith: ['staticbp.'], merchantName: 'AxisBank' }],
  cnrb: [{ startsWith: ['ppr.'], merchantName: 'CanaraBank' }],
});

/** Milliseconds until the scanner offers to report a problem. */
export const REPORT_SCAN_INTERVAL = 10_000;
