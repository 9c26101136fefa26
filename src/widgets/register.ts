import { registerWidgetView } from '@/pages/widgetViews';
import { lazyView } from '@/platform/view/lazyView';

const buttonList = lazyView(async () => (await import('./ButtonListWidget')).ButtonListWidget);

registerWidgetView('BUTTON_LIST', buttonList);
registerWidgetView('BUTTON_LIST_WIDGET', buttonList);
registerWidgetView(
  'CARD_SUMMARY_LIST',
  lazyView(async () => (await import('./CardSummaryList')).CardSummaryList),
);
registerWidgetView(
  'DIALOG_WIDGET',
  lazyView(async () => (await import('./DialogWidget')).DialogWidget),
);
registerWidgetView(
  'PAGE_TITLE',
  lazyView(async () => (await import('./PageTitleWidget')).PageTitleWidget),
);
registerWidgetView(
  'RICH_TEXT_TITLE',
  lazyView(async () => (await import('./RichTextTitleWidget')).RichTextTitleWidget),
);
