/*
 * Checks how page attributes are merged; the store is imported because the homepage attribute
 * depends on its state.
 */
import '@/app/store';
import { getPageTrackingData } from './usePageEvents';

test('page events have the attributes of the page, and those in `tracking` win', () => {
  const trackingContext = { pn: 'home', pgid: '1', tracking: { pgid: '2', ck: 'x' } };
  const page = { pageData: { trackingContext } };
  const attributes = { pn: 'home', pgid: '2', ck: 'x' };
  expect(getPageTrackingData(page, '/txn')).toEqual(attributes);
  expect(getPageTrackingData(page, '/homepage')).toEqual({
    ...attributes,
    default_camera_ON: 'true',
  });
  // Without a tracking context, even the homepage gets no camera attribute.
  expect(getPageTrackingData({}, '/homepage')).toEqual({});
});
