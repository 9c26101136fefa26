import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { ImageValue } from '@/network/wire/ImageValue';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import { staticImage } from '@/platform/constants/staticImage';

export interface MixedRow {
  text: RichTextValue;
  picture: ImageValue;
  button: ButtonValue;
}

const banks = ['hdfc', 'sbi', 'axis', 'kotak', 'icici-bank'];

function row(_: unknown, index: number): MixedRow {
  const name = `Account ${index + 1}`;
  return {
    text: {
      type: 'RichTextValue',
      text: `${name} ending 1234`,
      textColor: '#1D2939',
      style: { fontSize: 14, lineHeight: 20, fontWeight: 'normal' },
      containerStyle: { flex: 1 },
      styles: [{ startIndex: 0, endIndex: name.length, fontWeight: 'semibold' }],
    },
    picture: {
      type: 'ImageValue',
      source: staticImage(`banks/${banks[index % banks.length]}.webp`),
      width: 40,
      height: 40,
    },
    button: {
      type: 'RichButtonValue',
      buttonViewType: 'SOLID',
      buttonSize: 'SMALL',
      title: 'Pay',
    },
  };
}

/** Sixty views as a page of the server would name them: a text, a picture and a button a row. */
export const mixedRows: readonly MixedRow[] = Array.from({ length: 20 }, row);
