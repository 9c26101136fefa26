/*
 * Checks what the banner shows after a series of partial changes. Each case starts from
 * `noUpdate`, merges its changes in order with `changeUpdate`, and compares the title, button text
 * and percentage that `updateBanner` derives with the default config.
 */
import { DefaultInAppUpdateConfig } from '@/platform/remoteConfig/defaults/appSettings';
import { changeUpdate, noUpdate, updateBanner, type InAppUpdateData } from './updateBanner';

/**
 * With the default whole of 200, `download(50)` gives 50 / 200 * 100 = 25 percent. A whole of 0
 * stands for an unknown size.
 */
const download = (part: number, whole = 200) => ({
  updateState: 'Downloading' as const,
  downloadedSize: part,
  totalDownloadSize: whole,
});

// Each row holds a name, the changes and the expected title, button text and percentage. An
// undefined expectation means that there is no banner.
test.each<[string, Partial<InAppUpdateData>[], [string, string?, number?] | undefined]>([
  ['is hidden while no update is known', [], undefined],
  [
    'offers an update that is available',
    [{ updateState: 'Available' }],
    ['New version available!', 'Update app'],
  ],
  ['shows no progress when a download begins', [download(0)], ['Downloading new version...']],
  [
    'shows the progress of a download',
    [download(50)],
    ['Downloading new version...', undefined, 25],
  ],
  [
    'shows no progress when the last part has arrived',
    [download(200)],
    ['Downloading new version...'],
  ],
  [
    'shows no progress if the size of the download is unknown',
    [download(50, 0)],
    ['Downloading new version...'],
  ],
  [
    'offers to install an update that was downloaded',
    [{ updateState: 'Downloaded' }],
    ['Download complete!', 'Install app'],
  ],
  ['is hidden after the installation', [{ updateState: 'Installed' }], undefined],
  ['is hidden if the update has failed', [download(50), { updateState: 'Failed' }], undefined],
  [
    'is hidden if the user has cancelled the update',
    [download(50), { updateState: 'Cancelled' }],
    undefined,
  ],
  [
    'is hidden while the page is scrolled down',
    [{ canRenderWidget: false }, download(50)],
    undefined,
  ],
  [
    'comes back when the page is at its top again',
    [{ canRenderWidget: false }, download(50), { canRenderWidget: true }],
    ['Downloading new version...', undefined, 25],
  ],
])('the banner %s', (_, changes, expected) => {
  const banner = updateBanner(changes.reduce(changeUpdate, noUpdate), DefaultInAppUpdateConfig);
  // The expectation is spread to three entries because `toEqual` compares the lengths of arrays,
  // and a row may leave out its last ones.
  expect(banner && [banner.title, banner.cta, banner.percent]).toEqual(
    expected && [expected[0], expected[1], expected[2]],
  );
});
