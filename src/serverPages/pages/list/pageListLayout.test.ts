/*
 * Checks how a page is laid out: the padding below its content, the room it makes for the
 * keyboard, and the reading of padding, margin and radius texts. Expected sizes pass through the
 * same scaling functions as the code, so the cases don't depend on one screen size.
 */
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { LayoutParams } from '@/network/wire/page';
import { actuatedNormalizeVertical } from '@/platform/system/windowSize';
import { getStyleFromLayoutDetails, keyboardRoom, pageContentStyle } from './pageListLayout';

const { normalizeHorizontal: across, normalizeVertical: down } = tesselDimension;

const noInsets = { top: 0, bottom: 0, left: 0, right: 0 };
const iosInsets = { ...noInsets, top: 47, bottom: 34 };
const android = { insets: noInsets, coveredHeight: 66, tabBarPaddingBottom: 12 };
const ios = { insets: iosInsets, coveredHeight: 100, tabBarPaddingBottom: 46 };
const layoutRoom = down(20);

// For a tab, the bottom inset is subtracted and the page's own padding is replaced: 66 + 12 - 0 =
// 78 and 100 + 46 - 34 = 112. Other pages add the inset to their own padding.
test.each([
  ['a tab on Android', { ...android, isBottomBar: true }, 78],
  ['a tab on iOS', { ...ios, isBottomBar: true }, 112],
  ['a page on Android', android, layoutRoom],
  ['a page on iOS', ios, layoutRoom + 34],
  [
    'a tab that ignores the bottom bar',
    { ...ios, isBottomBar: true, ignoreBottombarSpace: true },
    layoutRoom,
  ],
])('the room below the slots for %s', (_, surroundings, paddingBottom) => {
  const style = pageContentStyle({ padding: '20px', flex: 1 }, surroundings);
  expect(style).toMatchObject({ flexGrow: 1, paddingBottom });
  expect(style).not.toHaveProperty('flex');
});

// The insets add up to 81, which is above 76, so the offset is 81 - 12 = 69, and 24 more for basic
// details. '/homepage' has to match exactly, so a query makes it an ordinary page, while the basic
// details path is found anywhere in the URL.
test.each([
  [{ url: '/homepage' }, undefined],
  [{ url: '/homepage?a=1' }, [{ flex: 1 }, 'height', 69]],
  [{ url: '/login' }, [{ flex: 1 }, 'padding', 69]],
  [{ url: 'nudge' }, [{ flexGrow: 1, flexShrink: 1 }, 'height', 69]],
  [{ url: '/a', screenType: 'BottomSheet' }, [{ flexGrow: 1, flexShrink: 1 }, 'height', 69]],
  [{ url: '/cbc/lead/basic-details?a=1' }, [{ flex: 1 }, 'height', 93]],
  [{}, [{ flex: 1 }, 'height', 69]],
])('the room for the keyboard on the page %p is %p', (params, expected) => {
  const [style, behavior, offset] = expected ?? [];
  expect(keyboardRoom(params, iosInsets)).toEqual(
    expected && {
      style,
      behavior,
      keyboardVerticalOffset: actuatedNormalizeVertical(offset as number),
    },
  );
});

// An inset sum of 20 gives the fixed offset of 76, and the extra 24 for basic details is not
// added.
test('on a phone with small insets, no page leaves extra room for the keyboard', () => {
  const insets = { ...noInsets, top: 20 };
  expect(keyboardRoom({ url: '/cbc/lead/basic-details' }, insets)?.keyboardVerticalOffset).toBe(
    actuatedNormalizeVertical(76),
  );
});

// The sides are listed as top, right, bottom and left, before scaling. One unreadable part, such
// as a minus sign, a decimal point or a fifth number, makes the whole text count as 0.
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
])(
  'the padding or margin %p has the sides %p',
  (text, [top = 0, right = 0, bottom = 0, left = 0]) => {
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
  },
);

// The last two characters are cut off whatever they are, so '16' leaves nothing and 'x16px' leaves
// 'x16', and both count as 0.
test.each<[unknown, number]>([
  ['16px', across(16)],
  ['16dp', across(16)],
  ['16', 0],
  ['x16px', 0],
  [160, 0],
])('the border radius %p is read as %p', (borderRadius, radius) => {
  // The corner radius is a plain number that is passed on without scaling, so 7 stays 7.
  const details = { borderRadius, borderTopLeftRadius: 7, flex: 1 } as LayoutParams;
  const style = getStyleFromLayoutDetails(details);
  expect(style).toMatchObject({
    borderRadius: radius,
    borderTopLeftRadius: 7,
    borderTopRightRadius: 0,
    flex: 1,
  });
});
