import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { LayoutParams } from '@/network/wire/page';
import { removeQueryParams } from './fetch/PageAddress';

import '@/app/store';
import { getStyleFromLayoutDetails } from './list/getStyleFromLayoutDetails';
import { getPageTrackingData } from './root/usePageEvents';

const { normalizeHorizontal: across, normalizeVertical: down } = tesselDimension;

test.each([
  ['8px', [8, 8, 8, 8]],
  ['8px 16px', [8, 16, 8, 16]],
  ['8px  16px 4px', [8, 16, 4, 0]],
  ['1px 2px 3px 4px', [1, 2, 3, 4]],
  ['-8px', [0, 0, 0, 0]],
  ['8.5px', [0, 0, 0, 0]],
  ['8 px', [0, 0, 0, 0]],
  ['1px 1px 1px 1px 1px', [0, 0, 0, 0]],
  [undefined, [0, 0, 0, 0]],
])('padding and margin %p', (text, [top = 0, right = 0, bottom = 0, left = 0]) => {
  expect(getStyleFromLayoutDetails({ padding: text, margin: text })).toMatchObject({
    paddingTop: down(top),
    paddingRight: across(right),
    paddingBottom: down(bottom),
    paddingLeft: across(left),
    marginTop: down(top),
    marginRight: across(right),
    marginBottom: down(bottom),
    marginLeft: across(left),
  });
});

test.each<[unknown, number]>([
  ['16px', across(16)],
  ['16dp', across(16)],
  ['16', 0],
  ['x16px', 0],
  [160, 0],
])('radius %p', (borderRadius, radius) => {
  const details = { borderRadius, borderTopLeftRadius: 7, flex: 1 } as LayoutParams;
  const style = getStyleFromLayoutDetails(details);
  expect(style).toMatchObject({
    borderRadius: radius,
    borderTopLeftRadius: 7,
    borderTopRightRadius: 0,
    flex: 1,
  });
});

test.each([
  ['/home?showToast=a&x=1&toastType=b', ['showToast', 'toastType'], '/home?x=1'],
  ['/home?showToast=a', ['showToast'], '/home'],
  ['/home?&=2&x', ['y'], '/home?x'],
  ['/home?x=1', [], '/home?x=1'],
  ['/home', ['x'], '/home'],
])('removeQueryParams(%p, %p)', (address, names, left) => {
  expect(removeQueryParams(address, names)).toBe(left);
});

test("a page's events tell its own attributes, those of `tracking` over the others", () => {
  const trackingContext = { pn: 'home', pgid: '1', tracking: { pgid: '2', ck: 'x' } };
  const page = { pageData: { trackingContext } };
  const attributes = { pn: 'home', pgid: '2', ck: 'x' };
  expect(getPageTrackingData(page, '/txn')).toEqual(attributes);
  expect(getPageTrackingData(page, '/homepage')).toEqual({
    ...attributes,
    default_camera_ON: 'true',
  });
  expect(getPageTrackingData({}, '/homepage')).toEqual({});
});
