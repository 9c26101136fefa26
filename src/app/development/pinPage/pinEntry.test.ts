import { emptyEntry, enteredPins, isComplete, moveTo, pressKey, typeInto } from './pinEntry';

const change = [
  { label: 'UPI PIN', length: 4 },
  { label: 'New UPI PIN', length: 6 },
  { label: 'Repeat new UPI PIN', length: 6, isRepeated: true },
];

/** Presses a key for each character. "<" is the delete key. */
const press = (keys: string, entry = emptyEntry(change)) =>
  Array.from(keys).reduce(
    (before, key) => pressKey(change, before, key === '<' ? undefined : key),
    entry,
  );

it.each([
  ['stays in a field until it is full', '123', ['123', '', ''], 0, false],
  ['goes on to the next field', '12345', ['1234', '5', ''], 1, false],
  [
    'deletes digits of the previous field if the current one is empty',
    '12345<<',
    ['123', '', ''],
    0,
    false,
  ],
  [
    'empties the new PIN and its repetition if they differ',
    '1234111111111112',
    ['1234', '', ''],
    1,
    true,
  ],
  [
    'accepts digits again after the PINs differed',
    '12341111111111121',
    ['1234', '1', ''],
    1,
    false,
  ],
  [
    'ignores digits when all fields are full',
    '12341111111111119',
    ['1234', '111111', '111111'],
    2,
    false,
  ],
])('%s', (_, keys, texts, active, isMismatch) => {
  expect(press(keys)).toEqual({ texts, active, isMismatch });
});

it('is complete once the new PIN was repeated, and submits the new PIN only once', () => {
  expect(isComplete(change, press('123411111111111'))).toBe(false);
  const complete = press('1234111111111111');
  expect(isComplete(change, complete)).toBe(true);
  expect(enteredPins(change, complete)).toEqual(['1234', '111111']);
  // If the user changes the new PIN after that, they have to repeat it again.
  expect(typeInto(change, complete, 1, '222222')).toEqual({
    texts: ['1234', '222222', ''],
    active: 2,
    isMismatch: false,
  });
});

it('says that the PINs differ until the user goes to another field', () => {
  const differing = press('1234111111111112');
  expect(moveTo(differing, 1).isMismatch).toBe(true);
  expect(moveTo(differing, 0)).toMatchObject({ active: 0, isMismatch: false });
});

it('accepts only digits from a keyboard', () => {
  expect(typeInto(change, emptyEntry(change), 0, '1a 2-34').texts[0]).toBe('1234');
});
