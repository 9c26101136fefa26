import type { UPILiteAddMoneyWidgetData } from '@/network/wire/upiLite';
import type { WidgetProps } from '@/network/wire/widget';

/** Where people choose how much to load into their wallet. */
export const UPILiteAddMoneyWidget = (_: WidgetProps<UPILiteAddMoneyWidgetData>) => null;
