import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { registerWidgetView } from '../widgetViews';
import { pageHeader } from './pageHeader';

const bar = { type: 'NAVIGATION_BAR_WIDGET', data: {} };
const wideBar = { ...bar, data: { expandedWidget: {} } };
registerWidgetView(bar.type, () => null);

const camera = { widget: { type: 'QRCODE_SCANNER_WIDGET' } };

test.each<[string, Partial<PageRouteParams>, PageResponse, object]>([
  [
    'the page sets the title and the look',
    {},
    { pageData: { pageTitle: 'Bills', layoutParams: { elevation: 2, backgroundColor: 'red' } } },
    { isShown: true, bar: 'STANDARD', title: 'Bills', elevation: 2, backgroundColor: 'red' },
  ],
  [
    'without data, the header is plain',
    {},
    {},
    { title: '', elevation: 0, backgroundColor: '#F9FAFB', isFading: false },
  ],
  ['the home page has no header', { url: '/homepage' }, {}, { isShown: false }],
  ['the parameters can hide the header', { hideNativeNavbar: true }, {}, { isShown: false }],
  [
    'a sheet has no header and fades in',
    { screenType: 'BottomSheet' },
    {},
    { isShown: false, isFading: true },
  ],
  ['a recharge has no header', { screenType: 'Recharge' }, {}, { isShown: false, isFading: false }],
  [
    'an animated page has no header',
    { navigationAnimation: 'ANIMATE_FADE_IN' },
    { pageData: { layoutParams: { pageType: 'ANIMATED_MULTI_WIDGET_PAGE' } } },
    { isShown: false, isFading: true },
  ],
  [
    'a navigation bar replaces the header',
    {},
    { pageData: { navigationBar: bar } },
    { bar: 'WIDGET' },
  ],
  [
    'an unknown bar doesn’t replace the header',
    {},
    { pageData: { navigationBar: { ...bar, type: 'UNKNOWN' } } },
    { bar: 'STANDARD' },
  ],
  [
    'a page draws a bar that expands',
    {},
    { pageData: { navigationBar: wideBar } },
    { bar: 'EMPTY' },
  ],
  [
    'a page with a camera draws its bar itself',
    {},
    { pageData: { navigationBar: bar }, slots: [camera] },
    { bar: 'EMPTY' },
  ],
  [
    '`backDisabled` prevents swiping back',
    { requestParams: { backDisabled: true } },
    {},
    { hasBackButton: true, canSwipeBack: false },
  ],
  [
    '`backDisabled` as a text hides the button',
    { requestParams: { backDisabled: 'true' } },
    {},
    { hasBackButton: false, canSwipeBack: true },
  ],
])('%s', (_, params, page, header) => {
  expect(pageHeader({ url: '/a', ...params }, page)).toMatchObject(header);
});
