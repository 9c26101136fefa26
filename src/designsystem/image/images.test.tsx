/*
 * Checks how a picture value ends up on the screen. Some tests render a component and look at the
 * native views that come out, by their type, source and style. Others call the layout functions
 * directly with plain numbers, since those need no rendering.
 */
import { render, screen } from '@testing-library/react-native';
import type { ContainerImageValue } from '@/network/wire/value';
import { requireAsset } from '@/platform/assets/requireAsset';
import { staticImage } from '@/platform/assets/staticImage';
import { drawnViews } from '@/testing/drawnViews';
import { tesselDimension } from '../tokens/sizes';
import { pictureLayout, TesselImageComponent } from './ImageComponent';
import { badgePlacement, ImageComponentResolve } from './ImageComponentResolve';

/**
 * The sides differ, so a mix-up of width and height would make a test fail.
 */
const size = { width: 24, height: 20 };
const source = 'https://pictures.example/a.png';
/**
 * The native view that react-native-svg uses on Android, so the icon test depends on running as
 * that platform.
 */
const icon = 'RNSVGSvgViewAndroid';

test('an icon replaces the pictures of some addresses, and takes only the margins of their style', async () => {
  const value = { ...size, source: staticImage('app/search.png') };
  await render(<TesselImageComponent value={{ ...value, style: { marginTop: 8, padding: 9 } }} />);
  expect(drawnViews('Image')).toEqual([]);
  expect(drawnViews(icon)).toMatchObject([{ style: size }]);
  expect(drawnViews('View')).toMatchObject([
    { style: { marginTop: tesselDimension.normalizeVertical(8) } },
  ]);
});

const ownPicture = requireAsset('GREEN_PINK_CUBE');
test.each([
  [
    'a bundled picture for its address',
    { source: staticImage('app/green_pink_cube.png') },
    ownPicture,
  ],
  ['a bundled picture that the value contains', { requireSource: ownPicture }, ownPicture],
  ['a remote picture', { source }, { uri: source }],
])('draws %s', async (_, value, expected) => {
  await render(<TesselImageComponent value={{ ...size, ...value }} />);
  expect(drawnViews('Image')).toMatchObject([{ source: expected, style: size }]);
});

// An empty address counts as none, so the last two values have no picture source, just like the
// first two.
test.each([undefined, null, {}, { source: '' }])(
  'draws nothing for the value %p',
  async (value) => {
    await render(<TesselImageComponent value={value} />);
    expect(screen.toJSON()).toBeNull();
  },
);

test('the caller’s style replaces the size of a picture, and its padding needs a box', () => {
  const server = { width: 50, marginTop: 4 };
  // Three layers meet here: the value's width 24 beats the server's 50, the caller's height 30
  // beats the value's 20, and the server's margin stays because nothing replaces it.
  expect(pictureLayout(size, server, { height: 30 })).toEqual({
    picture: { width: 24, height: 30, marginTop: 4 },
  });
  // The box has a width, which the picture fills, but no height, so the picture keeps its own 20.
  expect(pictureLayout(size, {}, { width: 40, padding: 6 })).toEqual({
    box: { width: 40, padding: 6 },
    picture: { width: '100%', height: 20 },
  });
  // A size that makes no sense is left out, so that the picture keeps the size of its file.
  expect(pictureLayout({ height: 1e300 }, {}, undefined)).toEqual({ picture: {} });
});

test.each([
  ['BOTTOM_LEFT', { left: 0, bottom: 0 }, -3.52, 3.52],
  ['BOTTOM_RIGHT', { right: 0, bottom: 0 }, 3.52, 3.52],
  ['TOP_LEFT', { left: 0, top: 0 }, -3.52, -3.52],
  ['TOP_RIGHT', { right: 0, top: 0 }, 3.52, -3.52],
  ['CENTER', {}, -8, -8],
])(
  'a badge at %s is aligned to %j and moved by %d, %d',
  (position, edges, translateX, translateY) => {
    // A corner shifts the badge by 0.22 × 16 = 3.52 on each axis, and CENTER by half its size, 0.5
    // × 16 = 8.
    expect(badgePlacement(position, { width: 16, height: 16 })).toEqual({
      ...edges,
      transform: [{ translateX }, { translateY }],
    });
  },
);

test('a badge without a size is not moved, and one with an unknown position gets no style', () => {
  // A missing size counts as 0, and -0.22 × 0 is -0, which Jest tells apart from 0.
  expect(badgePlacement('TOP_LEFT', {})).toMatchObject({
    transform: [{ translateX: -0 }, { translateY: -0 }],
  });
  // Every plain object inherits `toString`, so a lookup that went beyond the table's own keys
  // would find a function here instead of nothing.
  expect(badgePlacement('toString', size)).toEqual({});
});

test.each([
  [undefined, 2],
  [true, 2],
  [false, 1],
])(
  'with showChildImage %p, a picture with a badge is drawn as %i pictures',
  async (showChildImage, count) => {
    // Only an explicit false hides the badge. Without a position it gets no placement style, but
    // is still drawn.
    const value: ContainerImageValue = {
      type: 'ContainerImageValue',
      baseImage: { source },
      childImage: { source },
      showChildImage,
    };
    await render(<ImageComponentResolve value={value} />);
    expect(drawnViews('Image')).toHaveLength(count);
  },
);

test('an avatar box needs both a size and a shape', async () => {
  const value = { ...size, source, iconSize: 'LARGE' } as const;
  await render(<ImageComponentResolve value={{ ...value, containerViewType: 'CIRCLE' }} />);
  expect(drawnViews('Image')).toMatchObject([{ resizeMode: 'contain', style: { width: 48 } }]);
  await render(<ImageComponentResolve value={value} />);
  expect(drawnViews('Image')).toMatchObject([{ style: size }]);
});
