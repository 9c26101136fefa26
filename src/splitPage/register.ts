import { registerPageLayout } from '@/pages/pageLayouts';
import { lazyView } from '@/platform/ui/lazyView';

registerPageLayout(
  'SPLIT_BOTTOM_SHEET_VIEW',
  lazyView(async () => (await import('./SplitBottomSheetViewPage')).SplitBottomSheetViewPage),
);
