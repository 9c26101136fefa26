import { phone } from '@/native/simulated/phone';
import { copyToClipboard } from './copyToClipboard';
import { SystemBarManager } from './SystemBarManager';

beforeEach(() => phone.reset());

test('copying shows a toast unless told otherwise', () => {
  copyToClipboard('one');
  copyToClipboard('two', false);
  expect(phone.calls('ClipboardModule').map(({ args }) => args[1])).toEqual([true, false]);
  expect(phone.modules.ClipboardModule.state).toEqual({ text: 'two', toasts: ['one'] });
});

test('a phone without a system-bar module keeps its status bar, and nothing fails', async () => {
  SystemBarManager.setStatusBarTheme(false);
  expect(phone.modules.SystemBarModule.state.hasDarkIcons).toBe(false);
  phone.remove('SystemBarModule');
  expect(() => SystemBarManager.setStatusBarTheme()).not.toThrow();
  expect(phone.modules.SystemBarModule.state.hasDarkIcons).toBe(false);
});
