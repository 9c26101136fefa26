/*
 * Checks the exported defaults together: objects must survive a JSON round trip, the tab list must
 * reject changes, and the credit card exclusions must keep their size.
 */
import * as defaults from '.';

describe('built-in settings', () => {
  const records = Object.entries<unknown>(defaults).filter(
    ([, value]) => typeof value === 'object' && value !== null,
  );

  test.each(records)('%s can be registered as JSON text', (_name, record) => {
    const isLite = record === defaults.DEFAULT_UPI_LITE_CONFIG;
    // JSON.stringify writes a Map as {}, so the error texts are lost.
    const expected = isLite ? { ...defaults.DEFAULT_UPI_LITE_CONFIG, editFormErrors: {} } : record;
    expect(JSON.parse(JSON.stringify(record))).toEqual(expected);
  });

  test('code that reads the settings cannot change them', () => {
    const { items } = defaults.DefaultBottomTabConfig;
    expect(() => (items as unknown[]).pop()).toThrow(TypeError);
    // If the list were empty, assigning to {} would succeed and fail this test.
    expect(() => Object.assign(items[0] ?? {}, { name: 'other' })).toThrow(TypeError);
  });

  test('people cannot be paid by credit card', () => {
    const { mccNotAcceptingCC } = defaults.MAXIMUM_ALLOWED_AMOUNT_DEFAULT_CONFIG;
    // Two rows of nine codes; a duplicate would collapse into one key and give 17.
    expect(Object.keys(mccNotAcceptingCC)).toHaveLength(18);
    expect(mccNotAcceptingCC['0000']).toBe('0000');
  });
});
