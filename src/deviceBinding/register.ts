/*
 * Registers two SIM actions and a widget as it is imported. Their code sits behind dynamic
 * imports, which keeps it out of startup.
 */
import { registerActionCases } from '@/actions/actionCases';
import { registerWidgetView } from '@/pages/widgetViews';
import { lazyView } from '@/platform/ui/lazyView';

registerActionCases(
  ['KVUPI__SIM_BINDING', 'ROUTE_SIM_SELECT'],
  async () => (await import('./bindingCases')).bindingCases,
);

registerWidgetView(
  'SIM_SELECTION_WIDGET',
  lazyView(async () => (await import('./SimSelectionWidget')).SimSelectionWidget),
);
