import { sameText } from '@/platform/text/sameText';

/** What kind of screen draws a page. */
export const ScreenType = sameText(
  'WebView',
  'TabView',
  'Search',
  'TABS_SLOT',
  'AmountInput',
  'BottomSheet',
  'TxnDetailV3',
  'Recharge',
  'CustomBottomSheet',
  'BillsHistory',
  'AmountInputV2',
);

export type ScreenType = keyof typeof ScreenType;
