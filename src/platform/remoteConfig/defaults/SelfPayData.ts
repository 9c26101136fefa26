import { staticImage } from '@/platform/constants/staticImage';

/** The "Self pay" entry of the home grid. */
export interface SelfPayData {
  readonly url: string;
  readonly iconUrl: string;
}

export const SELF_PAY_DATA: SelfPayData = Object.freeze({
  url: '/txn/paymode/selfpay_v2?mode=homepage_self_pay',
  iconUrl: staticImage('transaction/send_money/homepage_self_pay.png'),
});
