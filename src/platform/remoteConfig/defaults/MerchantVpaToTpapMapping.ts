import { deepFreeze } from './deepFreeze';

/**
 * Names the payment app behind a merchant's VPA when the part before the at sign, in lower case,
 * starts with one of the prefixes. The empty prefix fits every VPA.
 */
export interface MerchantAppRule {
  readonly startsWith: readonly string[];
  readonly merchantName: string;
}

/** PSP handle, the part after the at sign, to its rules; the first that fits holds. */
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
