import type { ComponentType } from 'react';
import type { WidgetProps } from '@/network/wire/widget';
import { lazyView } from '@/platform/ui/lazyView';
import { registerWidgetView, type WidgetTypeV4 } from '@/serverPages/pages/widgetViews';
import { ButtonListWidget } from './ButtonListWidget';
import { CardSummaryList } from './CardSummaryList';
import { Navigationbar } from './Navigationbar';
import { PageTitleWidget, RichTextTitleWidget } from './TitleWidgets';

// Nearly every page uses these widgets, even the first one, so they are loaded at the start.
registerWidgetView('BUTTON_LIST', ButtonListWidget);
registerWidgetView('BUTTON_LIST_WIDGET', ButtonListWidget);
registerWidgetView('CARD_SUMMARY_LIST', CardSummaryList);
registerWidgetView('COLLAPSIBLE_NAVIGATION_BAR', Navigationbar);
registerWidgetView('NAVIGATION_BAR_WIDGET', Navigationbar);
registerWidgetView('PAGE_TITLE', PageTitleWidget);
registerWidgetView('RICH_TEXT_TITLE', RichTextTitleWidget);

type LoadView = () => Promise<ComponentType<WidgetProps<never>>>;

/** Each of these widgets is loaded when a page shows it for the first time. */
const lazyWidgets: Partial<Record<WidgetTypeV4, LoadView>> = {
  ANIMATED_PROGRESS_BAR_WIDGET: async () =>
    (await import('./progress/AnimatedProgressBarWidget')).AnimatedProgressBarWidget,
  APP_VERSION_WIDGET: async () => (await import('./showcase/AppVersion')).AppVersion,
  BANNER: async () => (await import('./showcase/BannerWidget')).BannerWidget,
  BENTO_WIDGET: async () => (await import('./showcase/BentoGridWidget')).BentoGridWidget,
  CARD_WIDGET: async () => (await import('./showcase/CardWidget')).CardWidget,
  CREDIT_CARD_WIDGET: async () => (await import('./showcase/CreditCardWidget')).CreditCardWidget,
  CREDIT_SCORE: async () => (await import('./progress/CreditScore')).CreditScore,
  KEY_VALUE: async () => (await import('./lists/KeyValueWidget')).KeyValueWidget,
  MARKDOWN_WIDGET: async () => (await import('./lists/MarkdownWidget')).MarkdownWidget,
  PERMISSIONS_WIDGET: async () =>
    (await import('./permissions/PermissionsListWidget')).PermissionsListWidget,
  PRODUCT_ANNOUNCEMENT: async () =>
    (await import('./showcase/ProductAnnouncementWidget')).ProductAnnouncementWidget,
  RICH_CAROUSEL: async () => (await import('./carousel/CarouselWidget')).CarouselWidget,
  SECTION_LIST_WIDGET: async () => (await import('./lists/GroupListWidget')).GroupListWidget,
  STEPPER_WIDGET: async () => (await import('./progress/StepperWidget')).StepperWidget,
  STEPPER_WIDGET_V2: async () => (await import('./progress/StepperWidgetV2')).StepperWidgetV2,
  TABLE_V4: async () => (await import('./lists/TableWidget')).TableWidget,
  TEXTLIST: async () => (await import('./lists/TextListWidget')).TextListWidget,
  UPI_ACCOUNT_WIDGET: async () => (await import('./lists/LinkUPIAccounts')).LinkUPIAccounts,
  VIDEO_CARD: async () => (await import('./showcase/VideoWidget')).VideoWidget,
  VIEW_SIMILAR_SWIPE: async () => (await import('./carousel/SwiperWidget')).SwiperWidget,
  DIALOG_WIDGET: async () => (await import('./DialogWidget')).DialogWidget,
  FOOTER_WIDGET: async () => (await import('./FooterWidget')).FooterWidget,
  KV_FOOTER_WIDGET: async () => (await import('./FooterWidget')).FooterWidget,
};

for (const [type, load] of Object.entries(lazyWidgets)) {
  registerWidgetView(type, lazyView(load));
}
