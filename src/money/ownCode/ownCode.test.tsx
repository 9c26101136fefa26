import { act, render } from '@testing-library/react-native';
import decodeQR from 'qr/decode.js';
import type { PermissionResult } from '@/native/contracts/permissions';
import type { OwnCodeDetails } from '@/network/wire/action';
import { loadAs } from '@/testing/phoneVariants';
import { cardTitle } from './OwnCodeCard';
import { drawCode } from './QRElement';

const mockSave = jest.fn();
jest.mock('@/platform/system/downloadImageToGallery', () => ({
  downloadImageToGallery: (...args: unknown[]) => mockSave(...args),
}));
jest.mock('react-native-view-shot', () => ({ captureRef: async () => 'iVBOR' }));

const PIXELS = 400;

/** Draws the code as a scanner sees it, with the white box of the logo in its middle. */
function photograph({ size, path }: NonNullable<ReturnType<typeof drawCode>>) {
  const data = new Uint8Array(PIXELS * PIXELS * 4).fill(255);
  const paint = (left: number, top: number, width: number, height: number, shade: number) => {
    for (let y = Math.round(top); y < Math.round(top + height); y++) {
      const row = y * PIXELS;
      data.fill(shade, (row + Math.round(left)) * 4, (row + Math.round(left + width)) * 4);
    }
  };
  const module = PIXELS / size;
  for (const [, x, y, run] of path.matchAll(/M(\d+) (\d+)h(\d+)v1h-\d+z/g)) {
    paint(Number(x) * module, Number(y) * module, Number(run) * module, module, 0);
  }
  paint(PIXELS * 0.35, PIXELS * 0.35, PIXELS * 0.3, PIXELS * 0.3, 255);
  return { width: PIXELS, height: PIXELS, data };
}

test.each([
  ['short', 'upi://pay?pa=a@b'],
  ['usual', 'upi://pay?pa=9000000001@kavora&pn=Asha%20Rao'],
  ['signed', `upi://pay?pa=9000000001@kavora&pn=Asha%20Rao&sign=${'MEUCIQ'.repeat(30)}`],
])('the code of a %s address can be read although the logo covers a part', (_, text) => {
  const code = drawCode(text);
  expect(code && decodeQR(photograph(code))).toBe(text);
});

test('a missing, empty or too long text and a number have no code', () => {
  expect([undefined, '', 5, 'x'.repeat(2000)].map(drawCode)).toEqual(Array(4).fill(undefined));
});

test.each<[OwnCodeDetails, string]>([
  [{ payeeName: 'Asha', currency: '₹', amount: 250 }, 'Pay ₹250.00 to Asha'],
  [{ payeeName: 'Asha', currency: '₹', amount: '99.5' as never }, 'Pay ₹99.50 to Asha'],
  [{ payeeName: 'Asha', currency: '₹', amount: 0 }, 'Asha'],
  [{ payeeName: 'Asha' }, 'Asha'],
  [{ payeeName: null as never, currency: null as never, amount: 5 }, 'Pay 5.00 to '],
])('the card of %j has the title "%s"', (details, title) => {
  expect(cardTitle(details)).toBe(title);
});

test.each<[PermissionResult, isSaved: boolean, isBlocked: boolean]>([
  ['granted', true, false],
  ['limited', true, false],
  ['denied', false, false],
  ['blocked', false, true],
  ['unavailable', false, false],
])(
  'on iOS, with access to photos %s, the picture is saved: %s, and the settings are offered: %s',
  async (answer, isSaved, isBlocked) => {
    jest.useFakeTimers();
    mockSave.mockClear();
    const { OwnCodeRequest, phone } = loadAs('ios', () => ({
      ...(require('./OwnCodeRequest') as typeof import('./OwnCodeRequest')),
      ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
    }));
    phone.answer('Permissions', 'requestMultiple', { 'ios.permission.PHOTO_LIBRARY': answer });
    const onPermission = jest.fn();
    const onEnd = jest.fn();
    await render(
      <OwnCodeRequest
        purpose="DOWNLOAD"
        details={{ qrString: 'upi://pay?pa=asha@kavora' }}
        onPermission={onPermission}
        onCaptured={jest.fn()}
        onEnd={onEnd}
      />,
    );
    await act(() => jest.advanceTimersByTimeAsync(1100));
    expect(mockSave.mock.calls).toEqual(isSaved ? [['iVBOR', 'QR']] : []);
    expect(onPermission.mock.calls).toEqual([[isBlocked]]);
    expect(onEnd).toHaveBeenCalledTimes(1);
    jest.useRealTimers();
  },
);
