/*
 * The tests save a small document on the simulated phone and check which files were written and
 * what opened afterwards. Android is the default, and the iOS tests load their own copy of the
 * code and the phone. Fake timers make the delay before the viewer and the time limit exact.
 */
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { userSignedOut } from '@/session/session';
import { loadAs } from '@/testing/phoneVariants';
import { downloadBlobAsPdf } from './downloadBlobAsPdf';

const bytes = new TextEncoder().encode('%PDF-1.4').buffer;

beforeEach(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'log').mockImplementation();
  await phone.reset();
});

const opened = () => phone.calls('Documents', 'openInViewer').map(({ args }) => args[0]);

test('on Android a copy is saved to the downloads, and the document opens after 2 s', async () => {
  expect(await downloadBlobAsPdf(bytes, 'kv_transactions_1')).toBe(true);
  expect(phone.modules.Documents.state.saved).toEqual([
    '/documents/kv_transactions_1.pdf',
    '/Download/Kavora/Transactions/kv_transactions_1.pdf',
  ]);
  // One millisecond short of the delay nothing may have opened, and the next one opens the app's
  // own file rather than the copy in the downloads.
  await jest.advanceTimersByTimeAsync(1_999);
  expect(opened()).toEqual([]);
  await jest.advanceTimersByTimeAsync(1);
  expect(opened()).toEqual(['/documents/kv_transactions_1.pdf']);
});

/**
 * Both modules are loaded in one callback, so that `ios.phone` is the phone which this copy of the
 * function uses.
 */
const loadOnIOS = () =>
  loadAs('ios', () => ({
    ...(require('./downloadBlobAsPdf') as typeof import('./downloadBlobAsPdf')),
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
  }));

test('on iOS the share sheet opens with the document, and the download ends without waiting for it', async () => {
  const ios = loadOnIOS();
  // The sheet never answers, so the next line could not finish if the download waited for it.
  ios.phone.answer('ShareSheet', 'open', new Promise(() => undefined));
  expect(await ios.downloadBlobAsPdf(bytes, 'May')).toBe(true);
  expect(ios.phone.modules.Documents.state.saved).toEqual(['/documents/May.pdf']);
  expect(ios.phone.calls('ShareSheet')).toMatchObject([
    {
      args: [{ title: 'Share PDF', url: 'file:///documents/May.pdf', type: 'application/pdf' }],
    },
  ]);
});

test('on iOS a user who closes the share sheet causes no warning', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const ios = loadOnIOS();
  ios.phone.reject('ShareSheet', 'open', new Error('User did not share'));
  expect(await ios.downloadBlobAsPdf(bytes, 'May')).toBe(true);
  await jest.advanceTimersByTimeAsync(0);
  expect(ios.phone.calls('ShareSheet')).toHaveLength(1);
  expect(warn).not.toHaveBeenCalled();
});

// A failed copy counts too, although the first file has been written by then.
test.each(['write', 'copyToDownloads'] as const)(
  'a document does not open, and counts as not saved, if the phone fails in %s',
  async (call) => {
    phone.reject('Documents', call, new Error('No space left on device'));
    expect(await downloadBlobAsPdf(bytes, 'May')).toBe(false);
    await jest.advanceTimersByTimeAsync(2_000);
    expect(opened()).toEqual([]);
  },
);

test('the download fails after 30 s if the phone does not answer', async () => {
  phone.answer('Documents', 'write', new Promise(() => undefined));
  // Not awaited yet, because the promise can't settle until the clock has moved.
  const isSaved = downloadBlobAsPdf(bytes, 'May');
  await jest.advanceTimersByTimeAsync(30_000);
  expect(await isSaved).toBe(false);
});

// Slashes, backslashes, colons and the null character each become `_`. Dots stay, but without a
// slash `..` can't lead out of the folder.
test.each([
  ['../../databases/app', '.._.._databases_app.pdf'],
  ['a\\b:c\0', 'a_b_c_.pdf'],
])('a document with the name %j stays in its folder', async (name, file) => {
  await downloadBlobAsPdf(bytes, name);
  expect(phone.modules.Documents.state.saved[0]).toBe(`/documents/${file}`);
});

// The user leaves within the 2 s before the viewer opens, so access has to be checked when that
// delay ends.
test('a document does not open after its user has signed out', async () => {
  await downloadBlobAsPdf(bytes, 'May');
  store.dispatch(userSignedOut());
  await jest.advanceTimersByTimeAsync(2_000);
  expect(opened()).toEqual([]);
});
