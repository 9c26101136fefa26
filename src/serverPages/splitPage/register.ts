/*
 * Makes the split page available under its layout name, with its code behind a dynamic import.
 */
import { lazyView } from '@/platform/ui/lazyView';
import { registerPageLayout } from '@/serverPages/pages/pageLayouts';

registerPageLayout(
  'SPLIT_BOTTOM_SHEET_VIEW',
  lazyView(async () => (await import('./SplitBottomSheetViewPage')).SplitBottomSheetViewPage),
);
