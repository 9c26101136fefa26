import { DefaultInAppUpdateConfig } from '@/platform/remoteConfig/defaults/appSettings';
import { changeUpdate, noUpdate, updateBanner, type InAppUpdateData } from './updateBanner';

const download = (part: number, whole = 200) => ({
  updateState: 'Downloading' as const,
  downloadedSize: part,
  totalDownloadSize: whole,
});

test.each<[string, Partial<InAppUpdateData>[], [string, string?, number?] | undefined]>([
  ['nothing is known', [], undefined],
  ['there is an update', [{ updateState: 'Available' }], ['New version available!', 'Update app']],
  ['it begins', [download(0)], ['Downloading new version...']],
  ['it comes', [download(50)], ['Downloading new version...', undefined, 25]],
  ['it has come', [download(200)], ['Downloading new version...']],
  ['its size is unknown', [download(50, 0)], ['Downloading new version...']],
  ['it can be installed', [{ updateState: 'Downloaded' }], ['Download complete!', 'Install app']],
  ['it is installed', [{ updateState: 'Installed' }], undefined],
  ['it has failed', [download(50), { updateState: 'Failed' }], undefined],
  ['the user has stopped it', [download(50), { updateState: 'Cancelled' }], undefined],
  ['the page is scrolled down', [{ canRenderWidget: false }, download(50)], undefined],
  [
    'the page is back at its top',
    [{ canRenderWidget: false }, download(50), { canRenderWidget: true }],
    ['Downloading new version...', undefined, 25],
  ],
])('the banner while %s', (_, changes, expected) => {
  const banner = updateBanner(changes.reduce(changeUpdate, noUpdate), DefaultInAppUpdateConfig);
  expect(banner && [banner.title, banner.cta, banner.percent]).toEqual(
    expected && [expected[0], expected[1], expected[2]],
  );
});
