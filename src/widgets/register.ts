import { registerWidgetView } from '@/pages/widgetViews';
import { lazyView } from '@/platform/ui/lazyView';
import { ButtonListWidget } from './ButtonListWidget';
import { CardSummaryList } from './CardSummaryList';
import { Navigationbar } from './Navigationbar';
import { PageTitleWidget, RichTextTitleWidget } from './TitleWidgets';

// Nearly every page is made of these, the first one too: they come with the start.
registerWidgetView('BUTTON_LIST', ButtonListWidget);
registerWidgetView('BUTTON_LIST_WIDGET', ButtonListWidget);
registerWidgetView('CARD_SUMMARY_LIST', CardSummaryList);
registerWidgetView('COLLAPSIBLE_NAVIGATION_BAR', Navigationbar);
registerWidgetView('NAVIGATION_BAR_WIDGET', Navigationbar);
registerWidgetView('PAGE_TITLE', PageTitleWidget);
registerWidgetView('RICH_TEXT_TITLE', RichTextTitleWidget);

const FooterWidget = lazyView(async () => (await import('./FooterWidget')).FooterWidget);

registerWidgetView(
  'DIALOG_WIDGET',
  lazyView(async () => (await import('./DialogWidget')).DialogWidget),
);
registerWidgetView('FOOTER_WIDGET', FooterWidget);
registerWidgetView('KV_FOOTER_WIDGET', FooterWidget);
