/*
 * Registers the SIM actions and the SIM widget by name at import, while their code is only loaded
 * when one is needed.
 */
import { lazyView } from '@/platform/ui/lazyView';
import { registerActionCases } from '@/serverPages/actions/actionCases';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';

registerActionCases(
  ['KVUPI__SIM_BINDING', 'ROUTE_SIM_SELECT'],
  async () => (await import('./bindingCases')).bindingCases,
);

registerWidgetView(
  'SIM_SELECTION_WIDGET',
  lazyView(async () => (await import('./SimSelectionWidget')).SimSelectionWidget),
);
