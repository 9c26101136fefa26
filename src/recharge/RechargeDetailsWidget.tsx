import type { RechargeDetailsWidgetData } from '@/network/wire/recharge';
import type { WidgetProps } from '@/network/wire/widget';

/** A bought plan on an ordinary page. */
export const RechargeDetailsWidget = (_: WidgetProps<RechargeDetailsWidgetData>) => null;
