import type { AutoLoadSummaryData } from '@/network/wire/upiLite';
import type { WidgetProps } from '@/network/wire/widget';

/** How the wallet loads itself, with the buttons that change it. */
export const AutoLoadSummaryWidget = (_: WidgetProps<AutoLoadSummaryData>) => null;
