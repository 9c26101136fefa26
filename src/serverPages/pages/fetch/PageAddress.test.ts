import { removeQueryParams } from './PageAddress';

test.each([
  ['/home?showToast=a&x=1&toastType=b', ['showToast', 'toastType'], '/home?x=1'],
  ['/home?showToast=a', ['showToast'], '/home'],
  ['/home?&=2&x', ['y'], '/home?x'],
  ['/home?x=1', [], '/home?x=1'],
  ['/home', ['x'], '/home'],
])('removeQueryParams(%p, %p) keeps the rest of the address', (address, names, left) => {
  expect(removeQueryParams(address, names)).toBe(left);
});
