import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { loadAs } from '@/testing/phoneVariants';
import { copyToClipboard } from './copyToClipboard';
import { SystemBarManager } from './SystemBarManager';

beforeEach(() => phone.reset());

test('copying a text shows a toast unless the caller asks for none', () => {
  copyToClipboard('one');
  copyToClipboard('two', false);
  expect(phone.calls('ClipboardModule').map(({ args }) => args[1])).toEqual([true, false]);
  expect(phone.modules.ClipboardModule.state).toEqual({ text: 'two' });
});

test('changing the status bar does nothing on a phone without a system-bar module', async () => {
  SystemBarManager.setStatusBarTheme(false);
  expect(phone.modules.SystemBarModule.state.hasDarkIcons).toBe(false);
  phone.remove('SystemBarModule');
  expect(() => SystemBarManager.setStatusBarTheme()).not.toThrow();
  expect(phone.modules.SystemBarModule.state.hasDarkIcons).toBe(false);
});

test('on an iPhone, which has no toasts, the app says that a text was copied', () => {
  const dispatch = jest.fn();
  const { copyToClipboard: copy } = loadAs('ios', () => {
    const { holdStore } = require('@/platform/storeRef') as typeof import('@/platform/storeRef');
    holdStore({ ...store, dispatch });
    return require('./copyToClipboard') as typeof import('./copyToClipboard');
  });
  copy('two', false);
  expect(dispatch).not.toHaveBeenCalled();
  copy('one');
  expect(dispatch).toHaveBeenCalledWith(
    triggerSnack(expect.objectContaining({ message: 'Text Copied' })),
  );
});
