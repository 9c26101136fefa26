import { ownEntry } from '@/platform/json';

type Texts = Partial<Record<string, string>>;

/** The fields that the app uses, by their tags. A template holds fields of its own. */
export type BharatQrFields = Partial<
  Record<'01' | '08' | '52' | '54' | '59', string> & Record<'26' | '62', Texts>
>;

/**
 * Reads a Bharat QR code. Each field consists of a tag, the length of its value, and the value.
 * Reading stops at the first tag that `BHARAT_QR_TAGS` doesn't have. Neither the formats nor the
 * checksum are checked.
 */
export function bharatQrParser(text: string, template?: BharatQrTag): BharatQrFields {
  const fields: Record<string, string | BharatQrFields> = {};
  let rest = text;
  for (;;) {
    const tag = rest.slice(0, 2);
    // Fields inside a template are read only as long as the main table has their tags too.
    const row = ownEntry(BHARAT_QR_TAGS, tag);
    if (!row) {
      return fields;
    }
    const type = template ? template.nested?.[tag]?.type : row.type;
    const end = 4 + leadingNumber(rest.slice(2, 4));
    const value = rest.slice(4, end);
    fields[tag] = type === 'C' ? bharatQrParser(value, row) : value;
    rest = rest.slice(end);
  }
}

const leadingNumber = (text: string) => Number(/^\d*/.exec(text)?.[0]);

interface BharatQrTag {
  name: string;
  /** P: a primitive value. C: a template of nested fields. R: reserved. */
  type: 'P' | 'C' | 'R';
  /** N: numeric. AN: alphanumeric. */
  format?: 'N' | 'AN';
  /** F: fixed. V: variable. */
  length_type?: 'F' | 'V';
  length_min?: number;
  length_max?: number;
  /** M: mandatory. O: optional. C: conditional. */
  usage?: 'M' | 'O' | 'C';
  nested?: Readonly<Record<string, BharatQrTag>>;
}

type Length = readonly ['F' | 'V', min: number, max?: number];

function field(
  name: string,
  format: 'N' | 'AN',
  [length_type, length_min, length_max = length_min]: Length,
  usage: 'M' | 'O' | 'C',
): BharatQrTag {
  return { name, type: 'P', format, length_type, length_min, length_max, usage };
}

function templateOf(
  name: string,
  length: Length,
  nested: Readonly<Record<string, BharatQrTag>>,
): BharatQrTag {
  return { ...field(name, 'AN', length, 'O'), type: 'C', nested };
}

const rupayId = field('Rupay RID', 'AN', ['F', 10], 'M');
const detail = (name: string) => field(name, 'AN', ['V', 0, 26], 'O');

const reserved = (by = ''): BharatQrTag => ({
  name: `Reserved for future definition${by}`,
  type: 'R',
});

/** Creates reserved rows for the tags from `first` to `last`, both included. */
function reservedTags(first: number, last: number): Record<string, BharatQrTag> {
  const tags = Array.from({ length: last - first + 1 }, (_, index) => first + index);
  return Object.fromEntries(tags.map((tag) => [String(tag).padStart(2, '0'), reserved()]));
}

/** The layout of a Bharat QR code. The parser only uses the tags, `type` and `nested`. */
export const BHARAT_QR_TAGS: Readonly<Record<string, BharatQrTag>> = {
  '00': field('Payload Format Indicator', 'N', ['F', 2], 'M'),
  '01': field('Point of Initiation Method', 'N', ['F', 2], 'O'),
  '02': field('Visa Merchant ID', 'N', ['V', 8, 16], 'M'),
  '03': reserved(' by Visa'),
  '04': field('MasterCard Merchant ID', 'N', ['V', 15], 'M'),
  '05': reserved(' by MasterCard'),
  '06': field('NPCI Merchant ID', 'N', ['F', 16], 'M'),
  '07': reserved(' by NPCI'),
  '08': field('Account IFSC', 'N', ['F', 11, 37], 'O'),
  ...reservedTags(9, 25),
  '26': templateOf('UPI Data', ['V', 0, 73], {
    '00': rupayId,
    '01': field('Payee VPA', 'AN', ['V', 0, 50], 'O'),
    '02': field('Minimum Amount', 'AN', ['V', 0, 13], 'O'),
  }),
  '27': templateOf('UPI Additional Data', ['V', 4, 61], {
    '00': rupayId,
    '01': field('TR', 'AN', ['V', 4, 35], 'C'),
    '02': field('URL', 'AN', ['V', 0, 26], 'O'),
  }),
  '28': templateOf('UPI Aadhaar Data', ['V', 22], {
    '00': rupayId,
    '01': field('Aadhaar Number', 'AN', ['F', 12], 'C'),
  }),
  // Tag 29 has no row, so the parser stops there.
  ...reservedTags(30, 51),
  '52': field('Merchant Category Code', 'N', ['F', 4], 'M'),
  '53': field('Transaction Currency Code', 'N', ['F', 3], 'M'),
  '54': field('Transaction Amount', 'AN', ['V', 0, 13], 'O'),
  '55': field('Tip or Convenience Fee Indicator', 'N', ['F', 2], 'O'),
  '56': field('Value of Convenience Fee - Flat', 'AN', ['V', 0, 13], 'C'),
  '57': field('Value of Convenience Fee - Percentage', 'AN', ['V', 0, 5], 'C'),
  '58': field('Country Code', 'AN', ['F', 2], 'M'),
  '59': field('Merchant Name', 'AN', ['V', 0, 25], 'M'),
  '60': field('Merchant City', 'AN', ['V', 0, 15], 'M'),
  '61': field('Postal Code', 'AN', ['V', 0, 10], 'O'),
  '62': templateOf('Additional Data Field', ['V', 0, 99], {
    '01': detail('Bill Number'),
    '02': detail('Mobile Number'),
    '03': detail('Store ID'),
    '04': detail('Loyalty Number'),
    '05': detail('Reference ID'),
    '06': detail('Consumer ID'),
    '07': detail('Terminal ID'),
    '08': detail('Purpose'),
    '09': detail('Additional Consumer Data Request'),
  }),
  '63': field('CRC', 'AN', ['F', 4], 'M'),
};
