import { tesselDimension } from '@/designsystem/tokens/sizes';
import { actuatedNormalizeVertical } from '@/platform/system/windowSize';
import { countFirstSlots, keyboardRoom, pageContentStyle } from './pageListLayout';

const noInsets = { top: 0, bottom: 0, left: 0, right: 0 };
const iosInsets = { ...noInsets, top: 47, bottom: 34 };
const android = { insets: noInsets, tabBarHeight: 66, tabBarPaddingBottom: 12 };
const ios = { insets: iosInsets, tabBarHeight: 100, tabBarPaddingBottom: 46 };
const layoutRoom = tesselDimension.normalizeVertical(20);

test.each([
  ['a tab on Android', { ...android, isBottomBar: true }, 78],
  ['a tab on iOS', { ...ios, isBottomBar: true }, 112],
  ['a page on Android', android, layoutRoom],
  ['a page on iOS', ios, layoutRoom + 34],
  ['without room', { ...ios, isBottomBar: true, ignoreBottombarSpace: true }, layoutRoom],
])('room below the slots: %s', (_, surroundings, paddingBottom) => {
  const style = pageContentStyle({ padding: '20px', flex: 1 }, surroundings);
  expect(style).toMatchObject({ flexGrow: 1, paddingBottom });
  expect(style).not.toHaveProperty('flex');
});

test.each([
  [{ url: '/homepage' }, undefined],
  [{ url: '/homepage?a=1' }, [{ flex: 1 }, 'height', 69]],
  [{ url: '/login' }, [{ flex: 1 }, 'padding', 69]],
  [{ url: 'nudge' }, [{ flexGrow: 1, flexShrink: 1 }, 'height', 69]],
  [{ url: '/a', screenType: 'BottomSheet' }, [{ flexGrow: 1, flexShrink: 1 }, 'height', 69]],
  [{ url: '/cbc/lead/basic-details?a=1' }, [{ flex: 1 }, 'height', 93]],
  [{}, [{ flex: 1 }, 'height', 69]],
])('room for the keyboard: %p', (params, expected) => {
  const [style, behavior, offset] = expected ?? [];
  expect(keyboardRoom(params, iosInsets)).toEqual(
    expected && {
      style,
      behavior,
      keyboardVerticalOffset: actuatedNormalizeVertical(offset as number),
    },
  );
});

test('small insets leave the same room for the keyboard on every page', () => {
  const insets = { ...noInsets, top: 20 };
  expect(keyboardRoom({ url: '/cbc/lead/basic-details' }, insets)?.keyboardVerticalOffset).toBe(
    actuatedNormalizeVertical(76),
  );
});

test('a slot with many cards fills more of the first screen', () => {
  const list = (length: number) => ({
    widget: { data: { renderableComponents: Array(length).fill({}) } },
  });
  const text = { widget: {} };
  expect(countFirstSlots([text, list(6), list(5), list(8), text])).toBe(3);
  expect(countFirstSlots(Array(60).fill(text))).toBe(12);
  expect(countFirstSlots([])).toBe(12);
});
