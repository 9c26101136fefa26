/*
 * Checks that the registered names give 99 different components and that unregistered ones give
 * undefined.
 */
import { IconNameArray } from '@/assets/icons/iconNames';
import { getIconComponent } from './Icon';

test('each registered name has an icon of its own, and no other name has one', () => {
  const drawings = new Set(IconNameArray.map(getIconComponent));
  expect(drawings.size).toBe(99);
  expect(drawings).not.toContain(undefined);
  // `constructor` is inherited by plain objects, so a lookup without an own-key check would find
  // it.
  const others = [undefined, '', 'torch', 'ChevronDown', 'constructor'];
  expect(others.map(getIconComponent)).toEqual(others.map(() => undefined));
});
