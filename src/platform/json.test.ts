/*
 * Checks the edge cases of turning caught values into text and of parsing text that may be broken.
 */
import { errorText, parseOr } from './json';

test.each([
  [new TypeError('no'), '{"name":"TypeError","message":"no"}'],
  [{ status: 500 }, '{"status":500}'],
  ['plain', '"plain"'],
  [undefined, 'undefined'],
])('errorText(%p) returns %p', (error, text) => {
  expect(errorText(error)).toBe(text);
});

test('errorText accepts an object that refers to itself', () => {
  const loop: Record<string, unknown> = {};
  loop.self = loop;
  expect(errorText(loop)).toBe('[object Object]');
});

// Only null falls back after a successful parse, so 0 and false are kept although they are falsy.
test.each([
  ['{"a":1}', { a: 1 }],
  ['0', 0],
  ['false', false],
  ['{', 'fallback'],
  ['', 'fallback'],
  ['null', 'fallback'],
  [undefined, 'fallback'],
])('parseOr(%p) returns %p', (text, value) => {
  expect(parseOr<unknown>(text, 'fallback')).toEqual(value);
});
