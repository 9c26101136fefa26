import { render } from '@testing-library/react-native';
import { Dimensions, StyleSheet } from 'react-native';
import type { GalleryEntry } from './GalleryEntry';
import { serverLooks } from './serverLooks';

// The module that scales sizes reads the window while it loads, so the window is set before that.
const window = { width: 360, height: 780, scale: 2, fontScale: 1 };
Dimensions.set({ window, screen: window });
const { gallery } = jest.requireActual<{ gallery: GalleryEntry[] }>(
  '@/designsystem/styles/styles.gallery',
);

test.each(Object.entries(serverLooks))('the entry “%s” gets its styles', async (name, look) => {
  const entry = gallery.find((candidate) => candidate.name === name);
  const { root } = await render(<>{entry?.draw()}</>);
  expect(StyleSheet.flatten(root?.props.style)).toMatchObject(look);
});
