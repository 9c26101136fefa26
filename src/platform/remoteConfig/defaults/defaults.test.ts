import * as defaults from '.';

describe('built-in settings', () => {
  const records = Object.entries<unknown>(defaults).filter(
    ([, value]) => typeof value === 'object' && value !== null,
  );

  test.each(records)('%s survives being registered as JSON text', (_name, record) => {
    const isLite = record === defaults.DEFAULT_UPI_LITE_CONFIG;
    const expected = isLite ? { ...defaults.DEFAULT_UPI_LITE_CONFIG, editFormErrors: {} } : record;
    expect(JSON.parse(JSON.stringify(record))).toEqual(expected);
  });

  test('readers cannot change what they share', () => {
    const { items } = defaults.DefaultBottomTabConfig;
    expect(() => (items as unknown[]).pop()).toThrow(TypeError);
    expect(() => Object.assign(items[0] ?? {}, { name: 'other' })).toThrow(TypeError);
  });

  test('a payment to a person is among the categories without credit cards', () => {
    const { mccNotAcceptingCC } = defaults.MAXIMUM_ALLOWED_AMOUNT_DEFAULT_CONFIG;
    expect(Object.keys(mccNotAcceptingCC)).toHaveLength(18);
    expect(mccNotAcceptingCC['0000']).toBe('0000');
  });
});
