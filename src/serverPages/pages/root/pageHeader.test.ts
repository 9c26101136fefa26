import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { registerWidgetView } from '../widgetViews';
import { pageHeader } from './pageHeader';

const bar = { type: 'NAVIGATION_BAR_WIDGET', data: {} };
const wideBar = { ...bar, data: { expandedWidget: {} } };
registerWidgetView(bar.type, () => null);

const camera = { widget: { type: 'QRCODE_SCANNER_WIDGET' } };

test.each<[Partial<PageRouteParams>, PageResponse, object]>([
  [
    {},
    { pageData: { pageTitle: 'Bills', layoutParams: { elevation: 2, backgroundColor: 'red' } } },
    { isShown: true, bar: 'STANDARD', title: 'Bills', elevation: 2, backgroundColor: 'red' },
  ],
  [{}, {}, { title: '', elevation: 0, backgroundColor: '#F9FAFB', isFading: false }],
  [{ url: '/homepage' }, {}, { isShown: false }],
  [{ hideNativeNavbar: true }, {}, { isShown: false }],
  [{ screenType: 'BottomSheet' }, {}, { isShown: false, isFading: true }],
  [{ screenType: 'Recharge' }, {}, { isShown: false, isFading: false }],
  [
    { navigationAnimation: 'ANIMATE_FADE_IN' },
    { pageData: { layoutParams: { pageType: 'ANIMATED_MULTI_WIDGET_PAGE' } } },
    { isShown: false, isFading: true },
  ],
  [{}, { pageData: { navigationBar: bar } }, { bar: 'WIDGET' }],
  [{}, { pageData: { navigationBar: { ...bar, type: 'UNKNOWN' } } }, { bar: 'STANDARD' }],
  [{}, { pageData: { navigationBar: wideBar } }, { bar: 'EMPTY' }],
  [{}, { pageData: { navigationBar: bar }, slots: [camera] }, { bar: 'EMPTY' }],
  [{ requestParams: { backDisabled: true } }, {}, { hasBackButton: true, canSwipeBack: false }],
  [{ requestParams: { backDisabled: 'true' } }, {}, { hasBackButton: false, canSwipeBack: true }],
])('the header for the parameters %j and the page %j is %j', (params, page, header) => {
  expect(pageHeader({ url: '/a', ...params }, page)).toMatchObject(header);
});
